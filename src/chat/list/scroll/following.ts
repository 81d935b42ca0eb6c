import type { DisplayRow } from "@/timeline/rows/displayRow";

/** How far from the newest end the list still follows it. */
export const FOLLOW_THRESHOLD = 80;

/** Only the user's own drag ends following; coming back to the newest end resumes it. */
export function nextFollowing(following: boolean, offset: number, dragging: boolean): boolean {
  if (offset <= FOLLOW_THRESHOLD) return true;
  return dragging ? false : following;
}

/** The newest question that waits for the user. */
export function pendingApprovalKey(rows: readonly DisplayRow[] | undefined): string | undefined {
  return rows?.findLast((row) => row.kind === "approval" && !row.resolved)?.key;
}

/** Whether there is an id that wasn't there last time. `seen` then holds the current ones. */
export function takeNewSend(seen: Set<string>, ids: readonly string[]): boolean {
  const isNew = ids.some((id) => !seen.has(id));
  seen.clear();
  for (const id of ids) seen.add(id);
  return isNew;
}
