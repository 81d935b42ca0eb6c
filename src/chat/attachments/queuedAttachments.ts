import type { AttachmentRef } from "@/common/files/attachmentUpload";
import { UNKNOWN_TYPE } from "@/common/files/fileNames";
import { ATTACH_MAX_COUNT } from "@/core/attachmentLimits";
import type { MessageAttachment } from "@/core/contract/session";
import { NOT_EDITABLE } from "../composer/queueEditBlock";
import { ROOM_TEXT } from "./admission";
import type { PendingAttachment } from "./pendingAttachment";

/*
 * How a queued message's attachments return to the composer. Reasons are untranslated English
 * texts.
 */

/** Other clients attach more than uploads, such as files of the project. */
function uploadOf({
  kind,
  ref,
  name,
  size,
  content_type,
}: MessageAttachment): AttachmentRef | undefined {
  if (kind !== "image" && kind !== "attached_file") return undefined;
  if (typeof ref !== "string" || ref === "") return undefined;
  return {
    kind,
    ref,
    ...(typeof name === "string" && { name }),
    ...(typeof size === "number" && { size }),
    ...(typeof content_type === "string" && { content_type }),
  };
}

/** Why these attachments can't join the listed ones. */
export function restoreBlock(
  listed: readonly PendingAttachment[],
  refs: readonly MessageAttachment[],
): string | null {
  if (refs.length === 0) return null;
  if (!refs.every(uploadOf)) return NOT_EDITABLE;
  return listed.length + refs.length > ATTACH_MAX_COUNT ? ROOM_TEXT.count : null;
}

/** Tiles that are ready at once: nothing is uploaded again. */
export function restoredPending(
  refs: readonly MessageAttachment[],
  newId: () => string,
): PendingAttachment[] {
  return refs
    .flatMap((fields) => uploadOf(fields) ?? [])
    .map((ref) => ({
      id: newId(),
      status: "ready",
      progress: 1,
      ref,
      file: {
        uri: "",
        name: ref.name || ref.ref,
        type: ref.content_type || (ref.kind === "image" ? "image/png" : UNKNOWN_TYPE),
        size: ref.size,
      },
    }));
}
