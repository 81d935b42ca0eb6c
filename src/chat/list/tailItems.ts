import type { PreviewPort } from "@/core/contract/preview";
import type { QueuedMessage } from "@/core/contract/session";
import type { OutboxEntry } from "@/core/outbox/outboxEntry";
import type { TailItem } from "../rows/timelineItem";

export type TailSources = {
  outbox: readonly OutboxEntry[];
  summary: boolean;
  previews: readonly PreviewPort[];
  queue: readonly QueuedMessage[];
  paused: boolean;
};

const NO_ITEMS: readonly TailItem[] = [];
const SUMMARY: TailItem = { kind: "tail", tail: "summary", key: "tail:summary" };
const PAUSED: TailItem = { kind: "tail", tail: "paused", key: "tail:paused" };

const made = new WeakMap<object, TailItem>();

/** What stands below the newest row, from top to bottom. */
export function tailItems(sources: TailSources): readonly TailItem[] {
  const { outbox, summary, previews, queue, paused } = sources;
  // A message in the service's queue has arrived, even if the reply to sending it was lost.
  const unsent = outbox.filter(
    (entry) => !queue.some((msg) => msg.clientMsgId === entry.clientMsgId),
  );
  const items = [
    ...unsent.map((entry) =>
      itemOf(entry, { kind: "tail", tail: "outbox", key: `tail:out:${entry.clientMsgId}`, entry }),
    ),
    ...(summary ? [SUMMARY] : []),
    ...previews.map((port) =>
      itemOf(port, { kind: "tail", tail: "preview", key: `tail:pv:${port.port}`, port }),
    ),
    ...queue.map((msg) =>
      itemOf(msg, { kind: "tail", tail: "queue", key: `tail:q:${msg.clientMsgId}`, msg }),
    ),
    ...(paused ? [PAUSED] : []),
  ];
  return items.length === 0 ? NO_ITEMS : items;
}

/** Returns the same item object for the same source object. */
function itemOf(source: object, fresh: TailItem): TailItem {
  const known = made.get(source);
  if (known) return known;
  made.set(source, fresh);
  return fresh;
}
