import { useEffect, useEffectEvent, useRef } from "react";
import { useStore } from "zustand";
import { useLoadState } from "@/common/useLoadState";
import { selectOutbox } from "@/core/outbox/outbox";
import { selectQueue } from "@/core/stores/streamingStore";
import { useServices } from "@/services/useServices";
import type { QueuedMessage } from "./list/timelineItem";

type Reply = { items?: readonly QueuedMessage[] };

const NOTHING: readonly QueuedMessage[] = [];

/**
 * The messages that wait for the agent. The service reports each change, but only to whoever is
 * connected at that moment; so the queue is also asked for, and whatever is newer holds.
 */
export function useQueuedMessages(sessionId: string, running: boolean): readonly QueuedMessage[] {
  const { api, outbox, realtime, stores } = useServices();
  const reported = useStore(stores.streaming, selectQueue(sessionId));
  const unsent = useStore(outbox.store, selectOutbox(sessionId));
  const { data: fetched, reload } = useLoadState(async () => {
    const before = selectQueue(sessionId)(stores.streaming.getState());
    const { items } = await api.call<Reply>("session.ListQueuedMessages", {
      session_id: sessionId,
    });
    return { sessionId, before, items };
  }, [api, stores, sessionId, running]);

  const again = useEffectEvent(() => void reload());
  useEffect(() => realtime.onStatusChange((status) => status === "open" && again()), [realtime]);
  // What leaves the outbox while the agent works went into the queue, unless its echo has come.
  const unsentBefore = useRef(0);
  useEffect(() => {
    if (running && unsent.length < unsentBefore.current) again();
    unsentBefore.current = unsent.length;
  }, [running, unsent]);

  const isNewer = fetched?.sessionId === sessionId && fetched.before === reported;
  const items = isNewer ? fetched.items : (reported?.items as Reply["items"]);
  return withoutUnsent(items ?? NOTHING, unsent);
}

/** A message whose sending isn't confirmed yet stands in the chat already. */
function withoutUnsent(
  queue: readonly QueuedMessage[],
  unsent: readonly { clientMsgId: string }[],
): readonly QueuedMessage[] {
  const ids = new Set(unsent.map((entry) => entry.clientMsgId));
  return queue.some((message) => ids.has(message.clientMsgId))
    ? queue.filter((message) => !ids.has(message.clientMsgId))
    : queue;
}
