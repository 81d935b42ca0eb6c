import { nodeCrypto } from "@testing/signIn";
import { expect, test } from "vitest";
import { base64Url, base64UrlDecode } from "./base64Url";
import { createPkce } from "./pkce";

test("base64url matches the platform's own for every length of the last group", () => {
  for (const length of [0, 1, 2, 3, 31, 32]) {
    const bytes = nodeCrypto.randomBytes(length);
    const text = Buffer.from(bytes).toString("base64url");
    expect(base64Url(bytes)).toBe(text);
    expect(base64UrlDecode(text)).toEqual(bytes);
    expect(base64UrlDecode(Buffer.from(bytes).toString("base64"))).toEqual(bytes);
  }
  expect([base64UrlDecode("abcde"), base64UrlDecode("ab d")]).toEqual([null, null]);
});

test("the challenge is that of RFC 7636, appendix B", async () => {
  const verifier = "dBjftJeZ4CVP-mB92K27uhbUJU1p1r_wW1gFWFOEjXk";
  expect(await createPkce(nodeCrypto, verifier)).toEqual({
    verifier,
    challenge: "E9Melhoa2OwvFrEMTJguCHaoeK1t8URWbuGJSstw-cM",
  });
});
