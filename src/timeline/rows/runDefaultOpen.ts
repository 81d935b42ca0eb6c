import type { RunHeadRow } from "./displayRow";

/** Whether a run starts expanded: as long as it goes on, needs an answer, or did not end well. */
export function runDefaultOpen(run: Pick<RunHeadRow, "forceOpen" | "approvals" | "end">): boolean {
  if (run.forceOpen || run.approvals.some((approval) => !approval.resolved)) return true;
  return run.end !== "done" && run.end !== "steer";
}
