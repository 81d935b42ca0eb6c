import type { SessionEvent } from "@/core/contract/session";
import type { StepPayload } from "../payloads";

/** Each step as its latest event tells it, in the order in which the steps first appeared. */
export function latestSteps(events: readonly SessionEvent[]): Map<string, StepPayload> {
  const steps = new Map<string, StepPayload>();
  for (const { type, payload } of events) {
    if (type === "step" && payload?.step_id) {
      const step = payload as StepPayload;
      steps.set(step.step_id, step);
    }
  }
  return steps;
}

/** What came out of a step: its text, else how many lines it changed; nothing while it runs. */
export function stepResult(
  step: StepPayload | undefined,
): string | { add: number; del: number } | undefined {
  if (!step || step.status === "running") return undefined;
  if (step.result_text) return step.result_text;
  const { added, removed } = step;
  if (added === undefined && removed === undefined) return undefined;
  return { add: added ?? 0, del: removed ?? 0 };
}
