import { createBreather } from "./breather";
import { nextTurn } from "./nextTurn";

export const PIECE_BYTES = 1024 * 1024;

/** Hands over many bytes a few at a time, and lets touches and drawing through in between. */
export async function inPieces(
  bytes: Uint8Array,
  take: (piece: Uint8Array<ArrayBuffer>, at: number) => void,
): Promise<void> {
  const breathe = createBreather(nextTurn);
  for (let at = 0; at < bytes.length; at += PIECE_BYTES) {
    // The cast spares a copy: nothing here lies in memory that is shared between threads.
    take(bytes.subarray(at, at + PIECE_BYTES) as Uint8Array<ArrayBuffer>, at);
    await breathe();
  }
}
