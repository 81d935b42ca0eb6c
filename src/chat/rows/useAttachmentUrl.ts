import { useCallback } from "react";
import { useServices } from "@/services/useServices";
import type { RowAttachment } from "@/timeline/rows/displayRow";
import { useChatActions } from "./chatActions";

/** Asks for the address of an attachment of the chat's session. Addresses expire, so none is kept. */
export function useAttachmentUrl(): (attachment: RowAttachment) => Promise<string> {
  const { api } = useServices();
  const { sessionId } = useChatActions();
  return useCallback(
    async ({ id }) => {
      const params = { session_id: sessionId, attachment_id: id };
      return (await api.call("session.GetAttachmentURL", params)).url;
    },
    [api, sessionId],
  );
}
