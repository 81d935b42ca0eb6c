import { fetch } from "expo/fetch";
import { TransferLost, UploadAborted } from "./transfer";

/**
 * The status of a PUT, whatever it is; it fails with `TransferLost` when no answer came. This `fetch`
 * hands the bytes over as they are. React Native's own would turn them into a text first, and its
 * blobs can't be made from bytes.
 */
export async function putBytes(
  url: string,
  body: Uint8Array,
  contentType: string,
  signal?: AbortSignal,
): Promise<number> {
  if (signal?.aborted) throw new UploadAborted();
  try {
    const response = await fetch(url, {
      method: "PUT",
      headers: { "Content-Type": contentType },
      body: body as Uint8Array<ArrayBuffer>,
      signal,
    });
    return response.status;
  } catch (cause) {
    throw signal?.aborted ? new UploadAborted() : new TransferLost(undefined, { cause });
  }
}
