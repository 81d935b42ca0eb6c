import { cryptoSource } from "./cryptoSource";

/** As 64 digits in lower case. */
export async function sha256Hex(bytes: Uint8Array): Promise<string> {
  const digest = await cryptoSource.sha256(bytes);
  return Array.from(digest, (byte) => byte.toString(16).padStart(2, "0")).join("");
}
