import { useState } from "react";
import type { QueuedMessage } from "@/core/contract/session";
import type { Services } from "@/services/services";
import { useServices } from "@/services/useServices";
import { isUnreached } from "@/services/waitingLoads";
import { selectRows } from "@/timeline/rows/rowsStore";

type Place = (message: QueuedMessage) => void;

/**
 * Takes messages out of a session's queue to another place. In between they are nowhere: one whose fate
 * is known only later goes `toDraft`.
 */
export function useTakeOut(
  sessionId: string,
  withdraw: (clientMsgId: string) => Promise<unknown>,
  toDraft: Place,
) {
  const services = useServices();
  /** After a lost reply, both a second press and what the service then says may find a message taken. */
  const [taken] = useState(() => new Set<string>());

  return async (message: QueuedMessage, to: Place): Promise<void> => {
    const { clientMsgId } = message;
    const put = (place: Place) => {
      if (!taken.has(clientMsgId)) place(message);
      taken.add(clientMsgId);
    };
    try {
      await withdraw(clientMsgId);
    } catch (error) {
      // Not awaited: until the service can be reached again, the user may press once more.
      if (isUnreached(error)) {
        void hasLeftChat(services, sessionId, clientMsgId).then((left) => left && put(toDraft));
      }
      throw error;
    }
    put(to);
  };
}

/**
 * Whether a message that was to be taken out of the queue is in the chat no more, though the reply that
 * would have said so was lost. The service is asked as soon as it can be reached.
 */
async function hasLeftChat(
  { api, realtime, stores, waitingLoads }: Services,
  session_id: string,
  clientMsgId: string,
): Promise<boolean> {
  try {
    const { items = [] } = await waitingLoads.reach(() =>
      api.call("session.ListQueuedMessages", { session_id }),
    );
    if (items.some((message) => message.clientMsgId === clientMsgId)) return false;
    // The agent may have begun with it, and its row be on its way.
    await realtime.resync(session_id);
    const rows = selectRows(session_id)(stores.rows.getState());
    return !rows.some((row) => row.kind === "user" && row.clientMsgId === clientMsgId);
  } catch {
    return false;
  }
}
