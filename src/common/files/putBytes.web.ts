import { putFile, TransferLost } from "./transfer";

/** As a blob the bytes leave the page's thread at once. */
export async function putBytes(
  url: string,
  body: Uint8Array,
  contentType: string,
  signal?: AbortSignal,
): Promise<number> {
  const blob = new Blob([body as Uint8Array<ArrayBuffer>]);
  const status = await putFile(url, blob, contentType, { signal });
  if (status === 0) throw new TransferLost();
  return status;
}
