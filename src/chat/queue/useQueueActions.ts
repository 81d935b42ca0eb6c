import type { RefObject } from "react";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { HarnessCapabilities } from "@/core/contract/catalog";
import type { QueuedMessage } from "@/core/contract/session";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { drafts } from "@/services/remembered/drafts";
import { useServices, useSignedInService } from "@/services/useServices";
import { attachmentLists } from "../attachments/attachmentLists";
import type { ComposerHandle } from "../composer/composerProps";
import { queueEditBlock } from "../composer/queueEditBlock";
import type { QueueActions } from "../rows/rowProps";
import { useTakeOut } from "./useTakeOut";

export function useQueueActions(
  sessionId: string,
  running: boolean,
  caps: HarnessCapabilities | undefined,
  composerRef: RefObject<ComposerHandle | null>,
  reloadQueue: () => void,
): QueueActions {
  const { api } = useServices();
  const texts = useSignedInService(drafts);
  const lists = useSignedInService(attachmentLists);
  const { t } = useT();
  const navigation = useNavigation();

  /**
   * Reloads the queue afterwards: a call may succeed while the socket is down, and then no event
   * reports the change.
   */
  const change = (
    operation: "session.SteerQueuedMessage" | "session.WithdrawQueuedMessage",
    clientMsgId: string,
  ) => api.call(operation, { session_id: sessionId, clientMsgId }).finally(reloadQueue);
  const withdraw = (clientMsgId: string) => change("session.WithdrawQueuedMessage", clientMsgId);

  // The user may have left the chat meanwhile.
  const toDraft = ({ text = "", attachments = [] }: QueuedMessage) => {
    texts.fill(sessionId, text, true);
    lists.of(sessionId).restore(attachments);
    composerRef.current?.fill("", true);
  };
  const take = useTakeOut(sessionId, withdraw, toDraft);

  const steer = async (clientMsgId: string) => {
    await change("session.SteerQueuedMessage", clientMsgId);
    showToast(t("Sent into the running task"));
  };
  const sideChat = (message: QueuedMessage) =>
    take(message, ({ text = "" }) => {
      // Whoever has left the chat meanwhile finds the text in its composer.
      if (composerRef.current) navigation.navigate("SideChat", { sessionId, draft: text });
      else texts.fill(sessionId, text, true);
    });
  const canSteer = running && caps?.supports_steer === true;
  return {
    ...(canSteer ? { steer } : {}),
    ...(caps?.supports_side_chat ? { sideChat } : {}),
    async edit(message) {
      const obstacle = queueEditBlock(composerRef.current, message.attachments ?? []);
      if (obstacle) showToast(t(obstacle));
      else await take(message, toDraft);
    },
    remove: withdraw,
  };
}
