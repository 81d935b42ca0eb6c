/** The statuses that end a turn. */
export const TURN_END: ReadonlySet<unknown> = new Set([
  "turn_completed",
  "turn_stopped",
  "run_interrupted",
  "run_failed",
]);
