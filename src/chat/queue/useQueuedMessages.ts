import { useEffect, useEffectEvent, useRef } from "react";
import { useStore } from "zustand";
import { useShallow } from "zustand/react/shallow";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useReconnected } from "@/common/load/useReconnected";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import type { QueuedMessage } from "@/core/contract/session";
import { selectOutbox } from "@/core/outbox/outbox";
import { selectQueue, setQueue } from "@/core/stores/streamingStore";
import { useServices } from "@/services/useServices";
import type { DisplayRow } from "@/timeline/rows/displayRow";
import { selectRows } from "@/timeline/rows/rowsStore";

const NOTHING: readonly QueuedMessage[] = [];

/**
 * The messages that wait for the agent. The service reports each change, but only to clients that
 * are connected at that moment; so the queue is also fetched, and the newer of the two wins.
 */
export function useQueuedMessages(
  sessionId: string,
  running: boolean,
): { queue: readonly QueuedMessage[]; reload(): void } {
  const { api, outbox, stores } = useServices();
  const queue = useStore(stores.streaming, selectQueue(sessionId))?.items ?? NOTHING;
  const unsent = useStore(outbox.store, selectOutbox(sessionId));
  const load = useLoadFor(sessionId, async (session_id) => {
    const before = selectQueue(session_id)(stores.streaming.getState());
    const fetched = await api.call("session.ListQueuedMessages", { session_id });
    return { before, fetched };
  });
  const { data: answer, reload } = load;
  // Not in the loader: only the answer to the latest question comes this far.
  useEffect(() => {
    const held = selectQueue(sessionId)(stores.streaming.getState());
    if (answer && answer.before === held) setQueue(stores.streaming, sessionId, answer.fetched);
  }, [stores, sessionId, answer]);
  useReloadOnChange(load, running);

  useReconnected(reload);
  const again = useEffectEvent(() => void reload());
  // A message that leaves the outbox is now in the queue, unless its echo has come.
  const unsentBefore = useRef(0);
  useEffect(() => {
    if (unsent.length < unsentBefore.current) again();
    unsentBefore.current = unsent.length;
  }, [unsent]);

  // A failed message that is in the queue did arrive; only the reply was lost. Left in the outbox,
  // it would show up again once it is taken out of the queue.
  useEffect(() => {
    for (const { clientMsgId, status } of unsent) {
      const arrived = queue.some((message) => message.clientMsgId === clientMsgId);
      if (arrived && status === "failed") outbox.remove(sessionId, clientMsgId);
    }
  }, [outbox, sessionId, queue, unsent]);

  const waiting = useStore(
    stores.rows,
    useShallow((state) => withoutBegun(queue, selectRows(sessionId)(state))),
  );
  return { queue: waiting, reload };
}

/** The log may be ahead of the queue: a message that already has a row is no longer waiting. */
function withoutBegun(
  queue: readonly QueuedMessage[],
  rows: readonly DisplayRow[],
): readonly QueuedMessage[] {
  return queue.filter(
    ({ clientMsgId }) =>
      !clientMsgId || !rows.some((row) => row.kind === "user" && row.clientMsgId === clientMsgId),
  );
}
