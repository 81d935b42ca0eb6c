import type { DisplayRow } from "@/timeline/rows/displayRow";
import type { TimelineItem } from "../../rows/timelineItem";

/** How far from the newest end the list still follows it. */
export const FOLLOW_THRESHOLD = 80;

/** Only the user's own drag ends following; coming back to the newest end resumes it. */
export function nextFollowing(following: boolean, offset: number, dragging: boolean): boolean {
  if (offset <= FOLLOW_THRESHOLD) return true;
  return dragging ? false : following;
}

/** The keys of the questions that wait for the user, one a line: a store's selector needs a plain text. */
export function pendingApprovals(rows: readonly DisplayRow[]): string {
  return rows.flatMap((row) => (isOpenRequest(row) ? row.key : [])).join("\n");
}

/** Only these wait for an answer: a drafted schedule can be created at any time. */
export const isOpenRequest = (item: TimelineItem): boolean =>
  item.kind === "approval" && !item.resolved;

/** Whether there is an id that wasn't there last time. `seen` then holds the current ones. */
export function takeNew(seen: Set<string>, ids: readonly string[]): boolean {
  const isNew = ids.some((id) => !seen.has(id));
  seen.clear();
  for (const id of ids) seen.add(id);
  return isNew;
}
