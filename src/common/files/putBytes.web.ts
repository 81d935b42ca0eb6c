import type { Payload } from "./payload";
import { putFile, TransferLost } from "./transfer";

/** The status of a PUT, whatever it is; it fails with `TransferLost` when no answer came. */
export async function putBytes(
  url: string,
  body: Payload,
  contentType: string,
  signal?: AbortSignal,
): Promise<number> {
  const status = await putFile(url, body, contentType, { signal });
  if (status === 0) throw new TransferLost();
  return status;
}
