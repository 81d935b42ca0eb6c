/*
 * Checks both directions of the browser sign-in: the address that is opened, and the reading of
 * the address that comes back.
 */
import { expect, test } from "vitest";
import { gatewayClient } from "@/config/login";
import { authorizeUrl, parseCallback, parseParams } from "./browserAuthorization";

test("the page's address names the request in full", () => {
  // The name's first part has 18 characters, and 45 more make 63. The picture takes two code
  // units, so a cut at 64 would split it, and `encodeURIComponent` throws on half a pair.
  const url = authorizeUrl("https://console.example//", {
    client: gatewayClient("android"),
    challenge: "the-challenge",
    state: "the-state",
    deviceId: "device-1",
    // The cut falls into the last picture, which no address can hold by half.
    deviceName: `Pixel 9 (Android) ${"é".repeat(45)}📱`,
    lang: "zh",
  });
  expect(url.split("?")[0]).toBe("https://console.example/desktop-auth");
  expect(Object.fromEntries(new URL(url).searchParams)).toEqual({
    mode: "browser",
    client_id: "corvane-android",
    redirect_uri: "com.corvane.cloud.android:/desktop/callback",
    code_challenge: "the-challenge",
    code_challenge_method: "S256",
    state: "the-state",
    device_id: "device-1",
    device_name: `Pixel 9 (Android) ${"é".repeat(45)}`,
    platform: "android",
    lang: "zh",
  });
});

const BACK = "com.corvane.app:/desktop/callback";
const mismatch = { ok: false, reason: "state_mismatch" };
const unusable = { ok: false, reason: "callback" };

// The query wins over the fragment, yet the state may come from either. The state is checked
// before the error, so a denial with a foreign state is a mismatch. The scheme matches in either
// case, the path only exactly.
test.each([
  [`${BACK}?code=c1&state=s1`, { ok: true, code: "c1" }],
  ["COM.Corvane.App://desktop/callback/?code=c1&state=s1", { ok: true, code: "c1" }],
  [`${BACK}?code=query&x=%E0%A4%A#code=fragment&state=s1`, { ok: true, code: "query" }],
  [`${BACK}?code=c1`, mismatch],
  [`${BACK}?code=c1&state=s2&state=s1`, mismatch],
  [`${BACK}?error=access_denied&state=another`, mismatch],
  [
    `${BACK}?error=access_denied&code=c1&state=s1`,
    { ...unusable, reason: "denied", error: "access_denied" },
  ],
  [`${BACK}?error=server+error&state=s1`, { ...unusable, error: "server error" }],
  [`${BACK}?code=&state=s1`, unusable],
  ["com.corvane.app:/desktop/Callback?code=c1&state=s1", unusable],
  ["/desktop/callback?code=c1&state=s1", unusable],
])("returning to %s", (address, outcome) => {
  // `page` is set apart because failures found after the state check carry it too.
  const { page, ...read } = parseCallback(address, BACK, [{ state: "s0" }, { state: "s1" }]);
  expect(read).toEqual(outcome);
  if (read.ok) expect(page).toEqual({ state: "s1" });
});

test("parameters keep their first value, and a bad escape spoils only its own piece", () => {
  // Only the first "=" splits a piece, and keys are compared after decoding, so "%63" is "c".
  expect([...parseParams("a=1=2&&a=3&b=%zz&c+d&%63=e+f")]).toEqual([
    ["a", "1=2"],
    ["c d", ""],
    ["c", "e f"],
  ]);
});
