import type { TimelineItem } from "../../rows/timelineItem";

/** How far from the newest end the list still follows it. */
export const FOLLOW_THRESHOLD = 80;

/**
 * The user ends following by scrolling away, by whatever means, and resumes it by coming back to the
 * newest end. What the app and the agent do to the offset changes nothing.
 */
export function nextFollowing(following: boolean, offset: number, isLeaving: boolean): boolean {
  return offset <= FOLLOW_THRESHOLD || (following && !isLeaving);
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
