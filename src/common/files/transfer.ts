import { NetworkError } from "@/core/api/errors";
import { untilThere } from "@/services/platform/files/arrivals";
import { inUploadTurn } from "./uploadTurn";

/*
 * Reading a file and sending it to an upload address. As a blob its bytes stay with the platform
 * and never pass through JavaScript, which would freeze the screen for a large file.
 */

export type FileBytes<Body = Blob> = { body: Body; size: number };

export type PutOptions = {
  /** From 0 to 1. */
  onProgress?: (fraction: number) => void;
  signal?: AbortSignal;
};

/** The upload was called off by its signal. */
export class UploadAborted extends Error {
  override name = "UploadAborted";
}

/** The connection was lost before the storage had answered. */
export class TransferLost extends NetworkError {}

/** The whole file at an address of this device. */
export async function readFile(uri: string): Promise<FileBytes> {
  await untilThere(uri);
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    const fail = () => reject(new Error("The file can’t be read"));
    request.onload = () => {
      const body: Blob | null = request.response;
      if (body) resolve({ body, size: body.size });
      else fail();
    };
    request.onerror = fail;
    request.open("GET", uri);
    request.responseType = "blob";
    request.send();
  });
}

/**
 * The status of the PUT, 0 if there was no answer. The address itself authorises the upload, so no
 * token is sent.
 */
export const putFile = (...upload: Parameters<typeof put>): Promise<number> =>
  inUploadTurn(() => put(...upload));

function put(
  url: string,
  body: Blob,
  contentType: string,
  { onProgress, signal }: PutOptions = {},
): Promise<number> {
  return new Promise((resolve, reject) => {
    if (signal?.aborted) return reject(new UploadAborted());
    const request = new XMLHttpRequest();
    const abort = () => request.abort();
    request.upload.onprogress = ({ lengthComputable, loaded, total }) => {
      if (lengthComputable && total > 0) onProgress?.(loaded / total);
    };
    request.onload = () => resolve(request.status);
    request.onerror = () => resolve(0);
    request.ontimeout = () => resolve(0);
    request.onabort = () => reject(new UploadAborted());
    request.onloadend = () => signal?.removeEventListener("abort", abort);
    signal?.addEventListener("abort", abort);
    request.open("PUT", url);
    request.setRequestHeader("Content-Type", contentType);
    // An iPhone sends the blob's own type, whatever the header says.
    request.send(body.slice(0, body.size, contentType));
  });
}

export const isAccepted = (status: number) => status >= 200 && status < 300;
