import { readUri } from "./readUri";
import type { FileBytes } from "./transfer";

/** What is hashed and sent. A phone does both with bytes in memory. */
export type Payload = Uint8Array;

export const payloadOf = async (bytes: Uint8Array): Promise<Payload> => bytes;

/** The whole file at an address of this device. */
export async function readPayload(uri: string): Promise<FileBytes<Payload>> {
  const body = await readUri(uri);
  return { body, size: body.length };
}
