import { CryptoDigestAlgorithm, digest, getRandomBytes } from "expo-crypto";
import type { CryptoSource } from "../signin/pkce";

export const cryptoSource: CryptoSource = {
  randomBytes: (count) => getRandomBytes(count),
  // The cast spares a copy: nothing here lies in memory that is shared between threads.
  sha256: async (bytes) =>
    new Uint8Array(await digest(CryptoDigestAlgorithm.SHA256, bytes as Uint8Array<ArrayBuffer>)),
};
