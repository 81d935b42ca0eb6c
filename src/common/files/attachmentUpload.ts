import type { ParamsOf } from "@/core/contract/calls";
import type { MessageAttachment } from "@/core/contract/session";
import type { PickedFile } from "@/services/pickedFile";
import { kindOf } from "./limits";

export type UploadRequest = ParamsOf<"session.CreateAttachmentUpload">;

/** How a message refers to an uploaded file. */
export type AttachmentRef = MessageAttachment & {
  /** The picture on this device. The outbox neither stores nor sends it. */
  previewUrl?: string;
};

/** `size` is what was read, which need not be what the picker said. */
export function uploadRequest(sessionId: string, file: PickedFile, size: number): UploadRequest {
  const kind = kindOf(file);
  const request: UploadRequest = { session_id: sessionId, kind, size, name: file.name };
  if (kind === "image") request.content_type = file.type.toLowerCase();
  return request;
}
