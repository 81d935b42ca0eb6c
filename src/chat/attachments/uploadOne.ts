import {
  type AttachmentRef,
  type UploadRequest,
  uploadRequest,
} from "@/common/files/attachmentUpload";
import { UNKNOWN_TYPE } from "@/common/files/fileNames";
import { isAccepted, type putFile, type readFile, UploadAborted } from "@/common/files/transfer";
import type { UploadTicket } from "@/core/contract/session";
import { textKey } from "@/i18n/textKey";
import type { PickedFile } from "@/services/pickedFile";
import { checkSize } from "./admission";

export type UploadPorts = {
  create(request: UploadRequest): Promise<UploadTicket>;
  read: typeof readFile;
  put: typeof putFile;
};

/** Its message is the English text for the user. */
export class UploadError extends Error {
  override name = "UploadError";
}

/** Fails with `UploadError`, `UploadAborted` or what the service's call failed with. */
export async function uploadOne(
  { create, read, put }: UploadPorts,
  sessionId: string,
  file: PickedFile,
  onProgress: (fraction: number) => void,
  signal: AbortSignal,
): Promise<AttachmentRef> {
  const stopIfAborted = () => {
    if (signal.aborted) throw new UploadAborted();
  };
  stopIfAborted();
  const bytes = await read(file.uri).catch(() => undefined);
  stopIfAborted();
  if (!bytes) throw new UploadError(textKey("Couldn’t read the file"));
  const refusal = checkSize(file, bytes.size);
  if (refusal) throw new UploadError(refusal);

  const request = uploadRequest(sessionId, file, bytes.size);
  const ticket = await create(request);
  stopIfAborted();
  const contentType = ticket.content_type || request.content_type || UNKNOWN_TYPE;
  const status = await put(ticket.upload_url, bytes.body, contentType, { onProgress, signal });
  stopIfAborted();
  if (status === 0) {
    throw new UploadError(textKey("Upload failed. Check your network and try again"));
  }
  if (!isAccepted(status)) throw new UploadError(textKey("Upload failed"));
  return {
    kind: ticket.kind ?? request.kind,
    ref: ticket.attachment_id,
    name: file.name,
    size: bytes.size,
    content_type: contentType,
  };
}
