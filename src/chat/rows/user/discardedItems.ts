import type { ParamsOf } from "@/core/contract/calls";
import type { FetchMessagesResponse } from "@/core/contract/messaging";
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

/** The largest page that the service gives. */
const PAGE = 500;

type Page = Omit<ParamsOf<"messaging.FetchMessages">, "session_id">;
type Edit = { fromSeq: number; newSeq: number };

/** Reads the part of the log that holds them, page by page. */
export async function fetchDiscarded(
  fetchPage: (page: Page) => Promise<FetchMessagesResponse>,
  { fromSeq, newSeq }: Edit,
): Promise<DiscardedItem[]> {
  const events: SessionEvent[] = [];
  const limit = Math.min(PAGE, Math.max(50, newSeq - fromSeq + 10));
  for (let since_seq = Math.max(0, fromSeq - 1); since_seq < newSeq; ) {
    const page = await fetchPage({ since_seq, limit, include_superseded: true });
    const { messages = [], has_more } = page;
    events.push(...messages);
    const last = messages.at(-1)?.seq ?? 0;
    if (!has_more || last <= since_seq) break;
    since_seq = last;
  }
  return discardedItems(events, newSeq);
}
