import { cryptoSource } from "./cryptoSource";
import { hexOf } from "./hexOf";

/** As 64 digits in lower case. */
export const sha256Hex = async (bytes: Uint8Array): Promise<string> =>
  hexOf(await cryptoSource.sha256(bytes));
