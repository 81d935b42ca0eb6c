import type { SessionEvent } from "@/core/contract/session";
import type { StatusPayload } from "./eventPayloads";

/** An edit replaced the events from `from` up to, not including, `to`, which is the new message. */
export type SupersededRange = { from: number; to: number; count: number; markerSeq: number };

export function supersededRanges(events: readonly SessionEvent[]): SupersededRange[] {
  const ranges: SupersededRange[] = [];
  for (const event of events) {
    if (!marksReplacement(event)) continue;
    const record = (event.payload as StatusPayload).superseded;
    if (record?.from_seq === undefined || record.new_seq === undefined) continue;
    ranges.push({
      from: record.from_seq,
      to: record.new_seq,
      count: record.count ?? 0,
      markerSeq: event.seq,
    });
  }
  return ranges;
}

export function marksReplacement(event: SessionEvent): boolean {
  return event.type === "status" && event.payload?.status === "messages_superseded";
}

/** Whether an edit replaced the event. The note about an edit outlives the edit's own range. */
export function isReplaced(event: SessionEvent, ranges: readonly SupersededRange[]): boolean {
  if (event.superseded_by_seq !== undefined) return true;
  const { seq } = event;
  return ranges.some(({ from, to, markerSeq }) => seq >= from && seq < to && seq !== markerSeq);
}

/** The events that no edit replaced; the very same list when there was no edit. */
export function visibleMessages(events: readonly SessionEvent[]): readonly SessionEvent[] {
  const ranges = supersededRanges(events);
  if (ranges.length === 0 && !events.some((event) => event.superseded_by_seq !== undefined)) {
    return events;
  }
  return events.filter((event) => !isReplaced(event, ranges));
}
