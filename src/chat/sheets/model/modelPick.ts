import type { HarnessCapabilities, ModelChoice } from "@/core/contract/catalog";
import type { ModelDraft, ModelPick } from "@/data/models/modelChoices";

export type PickReason = "source" | "model" | "effort";

/** An effort counts as picked until another model or source changes it. */
export function afterPick(current: ModelPick, next: ModelDraft, reason: PickReason): ModelPick {
  const kept = current.effortPicked && next.effort === current.draft.effort;
  return { draft: next, effortPicked: reason === "effort" || kept };
}

export function radazevidAllowed(
  caps: HarnessCapabilities | undefined,
  model: ModelChoice | undefined,
): boolean {
  return caps?.supports_radazevid === true && model?.radazevid_available === true;
}
