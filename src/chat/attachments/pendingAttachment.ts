import type { AttachmentRef } from "@/common/files/attachmentUpload";
import type { PickedFile } from "@/services/pickedFile";
import { SIZE_TEXT } from "./admission";

/** One tile of the tray. */
export type PendingAttachment = {
  id: string;
  /** Its `uri` is empty when it was restored from the queue: then only the service has the file. */
  file: PickedFile;
  status: "uploading" | "ready" | "failed";
  /** From 0 to 1, once the first bytes have gone. */
  progress?: number;
  /** Why it failed: an English text, or what the service said. */
  error?: string;
  /** Once it is ready. */
  ref?: AttachmentRef;
};

export type SendState = { refs: AttachmentRef[]; blocked?: "uploading" | "failed" };

/** A message goes with all of its attachments or not at all. */
export function sendState(list: readonly PendingAttachment[]): SendState {
  for (const blocked of ["uploading", "failed"] as const) {
    if (list.some(({ status }) => status === blocked)) return { refs: [], blocked };
  }
  return { refs: list.flatMap(({ ref }) => ref ?? []) };
}

/** A file of the wrong size would only fail again. */
export function isRetryable({ status, error = "" }: PendingAttachment): boolean {
  return status === "failed" && !Object.values(SIZE_TEXT).includes(error);
}
