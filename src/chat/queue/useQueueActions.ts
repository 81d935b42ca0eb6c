import { type RefObject, useState } from "react";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { HarnessCapabilities } from "@/core/contract/catalog";
import type { QueuedMessage } from "@/core/contract/session";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { drafts } from "@/services/remembered/drafts";
import type { Services } from "@/services/services";
import { useServices, useSignedInService } from "@/services/useServices";
import { isUnreached } from "@/services/waitingLoads";
import { selectRows } from "@/timeline/rows/rowsStore";
import { attachmentLists } from "../attachments/attachmentLists";
import type { ComposerHandle } from "../composer/composerProps";
import { queueEditBlock } from "../composer/queueEditBlock";
import type { QueueActions } from "../rows/rowProps";
import { chatErrorText } from "../session/chatErrorText";

export function useQueueActions(
  sessionId: string,
  running: boolean,
  caps: HarnessCapabilities | undefined,
  composer: RefObject<ComposerHandle | null>,
  reloadQueue: () => void,
): QueueActions {
  const services = useServices();
  const { api } = services;
  const texts = useSignedInService(drafts);
  const lists = useSignedInService(attachmentLists);
  const { t } = useT();
  const navigation = useNavigation();

  /** After a lost reply, both a second press and what the service then says may find a message taken. */
  const [taken] = useState(() => new Set<string>());

  const tellFailure = (error: unknown) => showToast(chatErrorText(error));
  /**
   * Reloads the queue afterwards: a call may succeed while the socket is down, and then no event
   * reports the change.
   */
  const change = (
    operation: "session.SteerQueuedMessage" | "session.WithdrawQueuedMessage",
    clientMsgId: string,
  ) =>
    // With a lost reply a second press would be refused: the message has left the queue.
    api
      .call(operation, { session_id: sessionId, clientMsgId }, { retry: true })
      .finally(reloadQueue);
  const withdraw = (clientMsgId: string) => change("session.WithdrawQueuedMessage", clientMsgId);

  // The user may have left the chat meanwhile.
  const toDraft = ({ text = "", attachments = [] }: QueuedMessage) => {
    texts.fill(sessionId, text, true);
    lists.of(sessionId).restore(attachments);
    composer.current?.fill("", true);
  };
  /** Moves the message out of the queue `to` another place. In between it is nowhere. */
  const take = (message: QueuedMessage, to: (message: QueuedMessage) => void) => {
    const { clientMsgId } = message;
    const handOver = (place: typeof to) => {
      if (!taken.has(clientMsgId)) place(message);
      taken.add(clientMsgId);
    };
    withdraw(clientMsgId).then(
      () => handOver(to),
      async (error: unknown) => {
        tellFailure(error);
        if (!isUnreached(error)) return;
        if (await hasLeftChat(services, sessionId, clientMsgId)) handOver(toDraft);
      },
    );
  };

  const steer = (clientMsgId: string) => {
    change("session.SteerQueuedMessage", clientMsgId).then(
      () => showToast(t("Sent into the running task")),
      tellFailure,
    );
  };
  const sideChat = (message: QueuedMessage) =>
    take(message, ({ text = "" }) => {
      // Whoever has left the chat meanwhile finds the text in its composer.
      if (composer.current) navigation.navigate("SideChat", { sessionId, draft: text });
      else texts.fill(sessionId, text, true);
    });
  const canSteer = running && caps?.supports_steer === true;
  return {
    ...(canSteer ? { steer } : {}),
    ...(canSteer || caps?.supports_side_chat ? { sideChat } : {}),
    edit(message) {
      const obstacle = queueEditBlock(composer.current, message.attachments ?? []);
      if (obstacle) showToast(t(obstacle));
      else take(message, toDraft);
    },
    remove(clientMsgId) {
      withdraw(clientMsgId).catch(tellFailure);
    },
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
