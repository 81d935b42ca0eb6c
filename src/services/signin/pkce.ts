import { base64Url } from "./base64Url";

export type CryptoSource = {
  randomBytes(count: number): Uint8Array;
  sha256(bytes: Uint8Array): Promise<Uint8Array>;
};

/** The secret of one sign-in, and what the gateway is told of it beforehand (RFC 7636, method S256). */
export type PkcePair = { verifier: string; challenge: string };

export function randomBase64Url(crypto: CryptoSource, byteCount = 32): string {
  return base64Url(crypto.randomBytes(byteCount));
}

export async function createPkce(
  crypto: CryptoSource,
  verifier = randomBase64Url(crypto),
): Promise<PkcePair> {
  const digest = await crypto.sha256(Uint8Array.from(verifier, (char) => char.charCodeAt(0)));
  return { verifier, challenge: base64Url(digest) };
}

/** The time taken tells nothing but whether the lengths agree. */
export function constantTimeEqual(a: string, b: string): boolean {
  if (a.length !== b.length) return false;
  let difference = 0;
  for (let index = 0; index < a.length; index += 1) {
    difference |= a.charCodeAt(index) ^ b.charCodeAt(index);
  }
  return difference === 0;
}
