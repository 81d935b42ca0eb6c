import { cryptoSource } from "./cryptoSource";
import { hexOf } from "./hexOf";
import { inPieces, PIECE_BYTES } from "./inPieces";

/**
 * As 64 digits in lower case. A browser first copies all that it hashes, and the page stands still
 * meanwhile. So much is left to a worker, which gets a copy that was made piece by piece.
 */
export async function sha256Hex(bytes: Uint8Array): Promise<string> {
  if (bytes.length <= PIECE_BYTES) return hexOf(await cryptoSource.sha256(bytes));
  const copy = new Uint8Array(bytes.length);
  await inPieces(bytes, (piece, at) => copy.set(piece, at));
  return hexOf(await hashBesidePage(copy));
}

const HASHER = `onmessage = async ({ data }) => postMessage(await crypto.subtle.digest("SHA-256", data));`;

/** The bytes move to the worker, and are gone here. */
async function hashBesidePage(bytes: Uint8Array<ArrayBuffer>): Promise<Uint8Array> {
  const source = URL.createObjectURL(new Blob([HASHER], { type: "text/javascript" }));
  const worker = new Worker(source);
  try {
    return await new Promise((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(new Uint8Array(data));
      worker.onerror = ({ message }) => reject(new Error(message));
      worker.postMessage(bytes, [bytes.buffer]);
    });
  } finally {
    worker.terminate();
    URL.revokeObjectURL(source);
  }
}
