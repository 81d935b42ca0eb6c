import { useMemo } from "react";
import { useStore } from "zustand";
import { useServices } from "@/services/useServices";
import type { RowAttachment } from "@/timeline/rows/displayRow";
import type { LightboxImage } from "../../lightbox/lightboxImage";
import { useChatActions } from "../chatActions";
import { useAttachmentUrl } from "../useAttachmentUrl";

/**
 * The pictures of an answer, each with a function that fetches its address: some are attachments,
 * others files of the session's project. Memoised, since a thumbnail fetches again whenever it gets
 * a new object.
 */
export function useMediaImages(pictures: readonly RowAttachment[]): readonly LightboxImage[] {
  const { api, stores } = useServices();
  const { sessionId } = useChatActions();
  const projectId = useStore(stores.sessions, ({ byId }) => byId[sessionId]?.project_id);
  const attachmentUrl = useAttachmentUrl();
  return useMemo(() => {
    const fileUrl = async ({ id: path }: RowAttachment) => {
      if (!projectId) throw new Error("The session has no project");
      const params = { project_id: projectId, path };
      return (await api.call("preview.OpenFile", params)).url;
    };
    return pictures.map((picture) => ({
      key: picture.id,
      label: picture.name || picture.id.split("/").at(-1),
      uri: picture.previewUrl,
      resolve: () => (picture.kind === "file" ? fileUrl(picture) : attachmentUrl(picture)),
    }));
  }, [api, projectId, attachmentUrl, pictures]);
}
