import type { ApiClient } from "@/core/api/apiClient";
import { t } from "@/i18n/t";
import type { StagedAttachment } from "@/services/pickedFile";
import { type AttachmentRef, uploadRequest } from "./attachmentUpload";
import { UNKNOWN_TYPE } from "./fileNames";
import { checkFile, type RejectReason } from "./limits";
import { type FileBytes, isAccepted, putFile, readFile } from "./transfer";

export type StagedUploadPorts = {
  api: ApiClient;
  read(uri: string): Promise<FileBytes>;
  /** Resolves with the HTTP status. */
  put(url: string, body: Blob, contentType: string, onProgress?: () => void): Promise<number>;
};

/** The message is the name of a refused file, or "HTTP" and the status of a failed PUT. */
export class UploadError extends Error {
  override name = "UploadError";

  constructor(
    message: string,
    readonly reason: RejectReason | "put_failed",
  ) {
    super(message);
  }
}

/** The device's files and network. What they fail with can be shown as it is. */
export function stagedUploadPorts(api: ApiClient): StagedUploadPorts {
  return {
    api,
    read: (uri) =>
      readFile(uri).catch(() => Promise.reject(new Error(t("Couldn’t read the file")))),
    async put(url, body, contentType, onProgress) {
      const status = await putFile(url, body, contentType, { onProgress });
      if (status === 0) throw new Error(t("Check your network and try again"));
      return status;
    },
  };
}

export async function uploadStaged(
  { api, read, put }: StagedUploadPorts,
  sessionId: string,
  file: StagedAttachment,
): Promise<AttachmentRef> {
  const { name, type } = file;
  const { body, size } = await read(file.uri);
  const refusal = checkFile({ type, size }, true);
  if (refusal) throw new UploadError(name, refusal);

  const request = uploadRequest(sessionId, file, size);
  const ticket = await api.call("session.CreateAttachmentUpload", request);
  const contentType = ticket.content_type || type || UNKNOWN_TYPE;
  const status = await put(ticket.upload_url, body, contentType);
  if (!isAccepted(status)) throw new UploadError(`HTTP ${status}`, "put_failed");
  return {
    kind: ticket.kind ?? request.kind,
    ref: ticket.attachment_id,
    name,
    size,
    ...(request.kind === "image" && { content_type: contentType }),
  };
}

/**
 * One file after another, up to the first failure. `cache` keeps what has arrived, by staged id, so
 * that the next attempt sends only the rest.
 */
export async function uploadAll(
  ports: StagedUploadPorts,
  sessionId: string,
  files: readonly StagedAttachment[],
  cache: Map<string, AttachmentRef>,
): Promise<AttachmentRef[]> {
  const refs: AttachmentRef[] = [];
  for (const file of files) {
    const ref = cache.get(file.id) ?? (await uploadStaged(ports, sessionId, file));
    cache.set(file.id, ref);
    refs.push(ref);
  }
  return refs;
}
