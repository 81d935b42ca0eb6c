import type { SessionEvent } from "@/core/contract/session";
import type { StatusPayload } from "./eventPayloads";

/** An edit replaced the events from `from` up to, not including, `to`, which is the new message. */
export type SupersededRange = { from: number; to: number; count: number; markerSeq: number };

export function supersededRanges(events: readonly SessionEvent[]): SupersededRange[] {
  const ranges: SupersededRange[] = [];
  for (const event of events) {
    if (!marksReplacement(event)) continue;
    const record = (event.payload as StatusPayload).superseded;
    if (typeof record?.from_seq !== "number" || typeof record.new_seq !== "number") continue;
    ranges.push({
      from: record.from_seq,
      to: record.new_seq,
      count: record.count ?? 0,
      markerSeq: event.seq,
    });
  }
  return ranges;
}

function marksReplacement(event: SessionEvent): boolean {
  return event.type === "status" && event.payload?.status === "messages_superseded";
}

/** Whether an edit replaced the event. The note about an edit outlives the edit's own range. */
function isReplaced(event: SessionEvent, ranges: readonly SupersededRange[]): boolean {
  if (event.superseded_by_seq !== undefined) return true;
  const { seq } = event;
  return ranges.some(({ from, to, markerSeq }) => seq >= from && seq < to && seq !== markerSeq);
}

/** The events that no edit replaced; the very same list when that is all of them. */
export function visibleMessages(
  events: readonly SessionEvent[],
  ranges: readonly SupersededRange[] = supersededRanges(events),
): readonly SessionEvent[] {
  return events.some((event) => isReplaced(event, ranges))
    ? events.filter((event) => !isReplaced(event, ranges))
    : events;
}
