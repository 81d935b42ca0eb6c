import type { SessionEvent } from "@/core/contract/session";
import type { StatusPayload } from "./eventPayloads";

/** An edit replaced the events from `from` up to, not including, `to`, which is the new message. */
export type SupersededRange = { from: number; to: number; count: number; markerSeq: number };

export function supersededRanges(events: readonly SessionEvent[]): SupersededRange[] {
  return events.filter(marksReplacement).flatMap(({ seq, payload }) => {
    const { from_seq, new_seq, count = 0 } = (payload as StatusPayload).superseded ?? {};
    if (typeof from_seq !== "number" || typeof new_seq !== "number") return [];
    return { from: from_seq, to: new_seq, count, markerSeq: seq };
  });
}

function marksReplacement(event: SessionEvent): boolean {
  return event.type === "status" && event.payload?.status === "messages_superseded";
}

/** Fetched events say by themselves that an edit replaced them, live ones through `withReplaced`. */
export function isReplaced(event: SessionEvent): boolean {
  return Boolean(event.superseded_by_seq);
}

/** Has each event say whether an edit replaced it. The note about an edit outlives the edit's range. */
export function withReplaced(
  events: readonly SessionEvent[],
  ranges: readonly SupersededRange[],
): readonly SessionEvent[] {
  if (ranges.length === 0) return events;
  return events.map((event) => {
    if (isReplaced(event)) return event;
    const { seq } = event;
    const range = ranges.find(
      ({ from, to, markerSeq }) => seq >= from && seq < to && seq !== markerSeq,
    );
    return range ? { ...event, superseded_by_seq: range.to } : event;
  });
}
