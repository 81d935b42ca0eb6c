import type { OutboxEntry } from "@/core/outbox/outboxEntry";
import type { TailItem } from "../rows/timelineItem";

/** The messages that were on their way before, and now wait for the user to send them again. */
export function unsentNews(
  tail: readonly TailItem[],
  before: readonly TailItem[],
): readonly OutboxEntry[] {
  const sending = new Set(withStatus(before, "sending").map(({ clientMsgId }) => clientMsgId));
  return withStatus(tail, "failed").filter(({ clientMsgId }) => sending.has(clientMsgId));
}

const withStatus = (tail: readonly TailItem[], status: OutboxEntry["status"]) =>
  tail.flatMap((item) =>
    item.tail === "outbox" && item.entry.status === status ? item.entry : [],
  );
