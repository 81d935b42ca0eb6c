import { createBreather } from "@/services/platform/breather";
import { nextTurn } from "@/services/platform/nextTurn";
import { blobAt } from "./browserFiles";
import type { FileBytes } from "./transfer";

/**
 * What is hashed and sent. The bytes of a blob lie beside the page, and are hashed and sent from there:
 * the page doesn't stand still for either.
 */
export type Payload = Blob;

/** So much is copied in one go. */
const PIECE_BYTES = 1024 * 1024;

/** A copy of the bytes, which may change as soon as it is made. */
export async function payloadOf(bytes: Uint8Array): Promise<Payload> {
  const pieces: Blob[] = [];
  const breathe = createBreather(nextTurn);
  for (let at = 0; at < bytes.length; at += PIECE_BYTES) {
    // The cast spares a copy: nothing here lies in memory that is shared between threads.
    const piece = bytes.subarray(at, at + PIECE_BYTES) as Uint8Array<ArrayBuffer>;
    pieces.push(new Blob([piece]));
    await breathe();
  }
  return new Blob(pieces);
}

/** The whole file at an address of this page, without reading it yet. */
export async function readPayload(uri: string): Promise<FileBytes<Payload>> {
  const body = await blobAt(uri);
  return { body, size: body.size };
}
