import { fieldsOf } from "@/core/contract/outsideData";
import type { SessionEvent } from "@/core/contract/session";

/** One message that an edit discarded. */
export type DiscardedItem = { seq: number; role: "user" | "assistant"; text: string };

/**
 * The messages that the edit `newSeq` replaced. `events` must be fetched with `include_superseded`.
 */
export function discardedItems(events: readonly SessionEvent[], newSeq: number): DiscardedItem[] {
  const items: DiscardedItem[] = [];
  for (const { seq, type, payload, superseded_by_seq } of events) {
    if (superseded_by_seq !== newSeq || type !== "message") continue;
    const { role, text, delta } = fieldsOf(payload);
    if (delta || typeof text !== "string" || !text) continue;
    if (role === "user" || role === "assistant") items.push({ seq, role, text });
  }
  return items.sort((a, b) => a.seq - b.seq);
}

/** The part of the log that holds them, as "messaging.FetchMessages" is asked for it. */
export function discardedPage({ fromSeq, newSeq }: { fromSeq: number; newSeq: number }) {
  return {
    since_seq: Math.max(0, fromSeq - 1),
    limit: Math.max(50, newSeq - fromSeq + 10),
    include_superseded: true,
  };
}
