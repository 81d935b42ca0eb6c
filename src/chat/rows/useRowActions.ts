import type { RefObject } from "react";
import { useAction } from "@/common/load/useAction";
import { useLatest } from "@/common/load/useLatest";
import { useNavigation } from "@/common/navigation/useNavigation";
import { SEND_TIMEOUT_MS } from "@/core/outbox/outbox";
import { confirmAlert } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import { sameData } from "@/timeline/rows/sameData";
import type { ComposerHandle } from "../composer/composerProps";
import { chatErrorText } from "../session/chatErrorText";
import { inTime } from "../session/inTime";
import type { ChatActions } from "./chatActions";
import { newestMessage } from "./newestMessage";
import { useOpenLink } from "./useOpenLink";

/**
 * What the rows of a session's chat can do. An action whose screen isn't registered does nothing.
 */
export function useRowActions(
  sessionId: string,
  composerRef: RefObject<ComposerHandle | null>,
): ChatActions {
  const { api, outbox, runtime, stores } = useServices();
  const { t } = useT();
  const navigation = useNavigation();
  const onLink = useOpenLink(sessionId);
  const shownRef = useLatest(sessionId);

  const openPanel = (tab?: string, focus?: string) => {
    navigation.navigate("ChatPanel", { sessionId, tab, focus });
  };
  const openPreview = (url?: string) => {
    navigation.navigate("Preview", { sessionId, url });
  };
  const { run: fork } = useAction(
    async (upToSeq?: number) => {
      const confirmed = await confirmAlert({
        title: t("Fork from here?"),
        message: t("Only the conversation is copied. Files stay as they are in the project."),
        confirm: t("Fork"),
      });
      if (!confirmed) return;
      const where = { session_id: sessionId, up_to_seq: upToSeq };
      const { session_id } = await inTime(
        runtime.scheduler,
        (options) => api.call("session.Fork", where, options),
        SEND_TIMEOUT_MS,
      );
      // Whoever has gone on to another screen or chat finds the new session in the lists.
      const isHere = navigation.isFocused() && shownRef.current === sessionId;
      if (session_id && isHere) navigation.push("Chat", { sessionId: session_id });
    },
    { failed: chatErrorText },
  );

  return {
    sessionId,
    openPanel,
    openPreview,
    onLink,
    fork,
    report(seq) {
      navigation.navigate("ChatReport", { sessionId, seq });
    },
    fillDraft: (text) => composerRef.current?.fill(text),
    retry() {
      const unsent = outbox.list(sessionId);
      // The button stays until the service has the message, and may be pressed twice.
      if (unsent.some((entry) => entry.status === "sending")) return;
      const message = newestMessage(selectRows(sessionId)(stores.rows.getState()));
      if (!message) return;
      const { text, attachments } = message;
      const failed = unsent.find(
        (entry) => entry.text === text && sameData(entry.attachments ?? [], attachments),
      );
      // What an earlier press couldn't send has a Retry of its own, and would go out beside a new one.
      if (failed) void outbox.retry(sessionId, failed.clientMsgId);
      else void outbox.send(sessionId, runtime.randomId(), text, { attachments });
    },
  };
}
