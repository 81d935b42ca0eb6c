/*
 * Random bytes and SHA-256 from Expo; the input is copied first, so `digest` gets an ordinary
 * `ArrayBuffer` whatever memory the caller's bytes lie in.
 */
import { CryptoDigestAlgorithm, digest, getRandomBytes } from "expo-crypto";
import type { CryptoSource } from "../../signin/pkce";

export const cryptoSource: CryptoSource = {
  randomBytes: (count) => getRandomBytes(count),
  sha256: async (bytes) =>
    new Uint8Array(await digest(CryptoDigestAlgorithm.SHA256, new Uint8Array(bytes))),
};
