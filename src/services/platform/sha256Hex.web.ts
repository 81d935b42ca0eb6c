import { cryptoSource } from "./cryptoSource";
import { hexOf } from "./hexOf";

/** Up to this size, hashing takes less time than starting a worker. */
const SMALL_BYTES = 1024 * 1024;

/**
 * As 64 digits in lower case. A browser first copies all that it hashes, and the page stands still
 * meanwhile. So a large blob is left to a worker.
 */
export async function sha256Hex(content: Uint8Array | Blob): Promise<string> {
  if (!(content instanceof Blob)) return hexOf(await cryptoSource.sha256(content));
  if (content.size > SMALL_BYTES) return hexOf(await hashBesidePage(content));
  return hexOf(await cryptoSource.sha256(new Uint8Array(await content.arrayBuffer())));
}

/** A file that can't be read any more gives nothing. */
const HASHER = `
onmessage = ({ data }) => data.arrayBuffer()
  .then((bytes) => crypto.subtle.digest("SHA-256", bytes))
  .then(postMessage, () => postMessage(undefined));`;

async function hashBesidePage(content: Blob): Promise<Uint8Array> {
  const source = URL.createObjectURL(new Blob([HASHER], { type: "text/javascript" }));
  const worker = new Worker(source);
  try {
    return await new Promise((resolve, reject) => {
      worker.onmessage = ({ data }) =>
        data ? resolve(new Uint8Array(data)) : reject(new Error("The file can’t be read"));
      worker.onerror = ({ message }) => reject(new Error(message));
      worker.postMessage(content);
    });
  } finally {
    worker.terminate();
    URL.revokeObjectURL(source);
  }
}
