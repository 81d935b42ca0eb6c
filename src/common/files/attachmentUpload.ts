import { kindOf, type UploadKind } from "./limits";
import type { PickedFile } from "./pickedFile";

/** What "session.CreateAttachmentUpload" is asked. */
export type UploadRequest = {
  session_id: string;
  kind: UploadKind;
  /** Of images only. */
  content_type?: string;
  size: number;
  name: string;
};

/** Its answer. Where it names a kind or a type, they hold over the client's. */
export type UploadTicket = {
  upload_url: string;
  attachment_id: string;
  kind?: string;
  content_type?: string;
};

/** How a message refers to an uploaded file. */
export type AttachmentRef = {
  kind: string;
  ref: string;
  name?: string;
  size?: number;
  content_type?: string;
  /** The picture on this device. The outbox neither stores nor sends it. */
  previewUrl?: string;
};

/** `size` is what was read, which need not be what the picker said. */
export function uploadRequest(sessionId: string, file: PickedFile, size: number): UploadRequest {
  const kind = kindOf(file);
  return {
    session_id: sessionId,
    kind,
    ...(kind === "image" && { content_type: file.type.toLowerCase() }),
    size,
    name: file.name,
  };
}
