import type { Schedule } from "@/core/contract/schedule";

/** How a schedule stands. Whatever tells of one asks here, so that no two places contradict each other. */
export type ScheduleState =
  /** "none": it is on and has no next time, as once its only run is over. */
  | { kind: "draft" | "paused" | "none" }
  /** It failed so often that the service has paused it. */
  | { kind: "failed"; n: number }
  | { kind: "next"; at: string };

/** So many failures in a row have paused a task. */
const PAUSING_FAILURES = 3;

/** Proposed by an agent: it runs once the user has agreed. */
export const isDraft = ({ status }: Schedule): boolean => status === "pending_confirm";

/** When the task runs next. A draft may have a time, too, but doesn't run. */
export const nextRunOf = (schedule: Schedule): string | undefined =>
  schedule.enabled && !isDraft(schedule) ? schedule.next_run_at : undefined;

export function scheduleState(schedule: Schedule): ScheduleState {
  const { enabled, consecutive_failures: n = 0 } = schedule;
  if (isDraft(schedule)) return { kind: "draft" };
  if (!enabled) return n >= PAUSING_FAILURES ? { kind: "failed", n } : { kind: "paused" };
  const at = nextRunOf(schedule);
  return at ? { kind: "next", at } : { kind: "none" };
}
