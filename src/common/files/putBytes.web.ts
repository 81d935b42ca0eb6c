import { inPieces } from "@/services/platform/inPieces";
import { putFile, TransferLost } from "./transfer";

/** As a blob the bytes leave the page's thread, which stands still only while it copies them there. */
export async function putBytes(
  url: string,
  body: Uint8Array,
  contentType: string,
  signal?: AbortSignal,
): Promise<number> {
  const pieces: Blob[] = [];
  await inPieces(body, (piece) => pieces.push(new Blob([piece])));
  const status = await putFile(url, new Blob(pieces), contentType, { signal });
  if (status === 0) throw new TransferLost();
  return status;
}
