import { useStore } from "zustand";
import { useSignedInService } from "@/services/useServices";
import type { AttachmentsPart } from "../composer/composerParts";
import { AttachChip } from "./AttachChip";
import { AttachmentTray } from "./AttachmentTray";
import { attachmentLists } from "./attachmentLists";
import type { AttachPolicy } from "./attachPolicy";
import { sendState } from "./pendingAttachment";
import { restoreBlock } from "./queuedAttachments";

/** The composer's attachments. An upload's progress re-renders only the tray, not the caller. */
export function useAttachments(sessionId: string, policy: AttachPolicy): AttachmentsPart {
  const list = useSignedInService(attachmentLists).of(sessionId);
  const count = useStore(list.store, (tiles) => tiles.length);
  return {
    count,
    sendState: () => sendState(list.tiles),
    chip: <AttachChip key={sessionId} list={list} policy={policy} />,
    tray: <AttachmentTray list={list} />,
    clear: () => list.clear(),
    restoreBlock: (queued) => restoreBlock(list.tiles, queued),
  };
}
