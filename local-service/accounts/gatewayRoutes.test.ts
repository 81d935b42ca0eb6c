/*
 * Takes a sign-in through the local service over HTTP: a decision on the authorisation page yields
 * a code, the code yields tokens, and these are rotated and exchanged for a token of the service.
 * Every test opens its own gateway. The helpers build on send, and their default values belong to
 * one sign-in that fits together, so a test can override a single value to see it refused.
 */
import { createHash } from "node:crypto";
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { describe, expect, test } from "vitest";

const VERIFIER = "a-verifier-of-more-than-forty-three-characters";
const REDIRECT = "http://localhost:8081/desktop/callback";
/**
 * The challenge is the base64url SHA-256 of the verifier, as S256 wants, and redeem later sends
 * the verifier itself. The device name holds markup so that the last test can see it escaped.
 */
const REQUEST = {
  client_id: "corvane-web",
  redirect_uri: REDIRECT,
  code_challenge: createHash("sha256").update(VERIFIER).digest("base64url"),
  code_challenge_method: "S256",
  state: "the-state",
  device_id: "device-1",
  device_name: "<b>Phone</b>",
  platform: "web",
  lang: "en",
};

function openGateway() {
  const local = startLocalService();
  const send = async (path: string, headers: Record<string, string>, body?: string) =>
    local.runtime.http.send({
      method: body === undefined ? "GET" : "POST",
      url: `${LOCAL_BASE_URL}${path}`,
      headers,
      ...(body === undefined ? {} : { body }),
    });
  const post = async (path: string, body: object, bearer?: string) => {
    const headers: Record<string, string> = { "Content-Type": "application/json" };
    if (bearer) headers.Authorization = `Bearer ${bearer}`;
    const reply = await send(`/call/${path}`, headers, JSON.stringify(body));
    // Parses the body whatever the status, so this suits calls that answer in JSON, refusals
    // included.
    return { status: reply.status, body: JSON.parse(await reply.text()) };
  };
  /** What a person does on the authorisation page; gives the address to which it returns. */
  const decide = async (decision: string, request: object = REQUEST) => {
    // The account and the decision come after the spread, so they win over fields of the same name
    // in the request.
    const form = new URLSearchParams({ ...request, account: "usr_mara", decision });
    const headers = { "Content-Type": "application/x-www-form-urlencoded" };
    const reply = await send("/desktop-auth", headers, String(form));
    // Without a redirect the address is empty. codeOf can't take that, as new URL throws on it.
    return { status: reply.status, address: reply.headers.location ?? "" };
  };
  const codeOf = (address: string) => new URL(address).searchParams.get("code") ?? "";
  const redeem = (code: string, change: object = {}) =>
    post("desktop/token", {
      grant_type: "authorization_code",
      client_id: "corvane-web",
      code,
      code_verifier: VERIFIER,
      redirect_uri: REDIRECT,
      device_id: "device-1",
      ...change,
    });
  return { ...local, send, post, decide, codeOf, redeem };
}

describe("signing in on the authorisation page", () => {
  test("leads through code and rotation to a token of the service", async () => {
    const { decide, codeOf, redeem, post, service, clock } = openGateway();
    const { address } = await decide("continue");
    expect(address.startsWith(`${REDIRECT}?`)).toBe(true);
    expect(new URL(address).searchParams.get("state")).toBe("the-state");

    const first = (await redeem(codeOf(address))).body;
    const rotation = {
      grant_type: "refresh_token",
      client_id: "corvane-web",
      refresh_token: first.refresh_token,
      device_id: "device-1",
    };
    // The wrong device comes first, while the refresh token is still unused, so the 400 can't come
    // from a spent token.
    expect((await post("desktop/token", { ...rotation, device_id: "device-2" })).status).toBe(400);
    const second = (await post("desktop/token", rotation)).body;
    expect(second.refresh_token).not.toBe(first.refresh_token);
    // A page that was reloaded before the reply came asks again with the same one.
    expect((await post("desktop/token", rotation)).status).toBe(200);
    // The same repeat got 200 a moment ago. With the service's clock 60 seconds further on, it is
    // refused.
    await clock.advance(60_000);
    expect((await post("desktop/token", rotation)).status).toBe(400);

    const audience = { audience: "workbench" };
    const { body } = await post("usr/workbench/token", audience, second.access_token);
    const payload = JSON.parse(
      Buffer.from(body.access_token.split(".")[1], "base64url").toString(),
    );
    expect(payload.user_id).toBe("usr_mara");
    // The payload is merely readable text; asking the service shows that it issued the token and
    // still honours it.
    expect(service.tokens.userOf(body.access_token)).toBe("usr_mara");
  });

  test.each([
    ["another verifier", { code_verifier: "guessed" }],
    ["another device", { device_id: "device-2" }],
    ["another redirect address", { redirect_uri: "http://localhost:9999/desktop/callback" }],
    ["another app", { client_id: "corvane-ios" }],
  ])("gives no tokens to %s, and the code is spent", async (_case, change) => {
    const { decide, codeOf, redeem } = openGateway();
    const code = codeOf((await decide("continue")).address);
    expect((await redeem(code, change)).status).toBe(400);
    // Everything in this second attempt is right, so its 400 shows that the failed first one used
    // up the code.
    expect((await redeem(code)).status).toBe(400);
  });

  test("returns a refusal to the app, and nothing to a foreign address", async () => {
    const { decide, send } = openGateway();
    const { address } = await decide("refuse");
    expect(new URL(address).search).toBe("?error=access_denied&state=the-state");
    // The second address begins with the right one, so a check of the prefix alone would let it
    // pass.
    for (const redirect_uri of ["https://evil.example/desktop/callback", `${REDIRECT}/../x`]) {
      const foreign = await decide("continue", { ...REQUEST, redirect_uri });
      expect(foreign).toEqual({ status: 400, address: "" });
    }
    const page = await send(`/desktop-auth?${new URLSearchParams(REQUEST)}`, {});
    expect(await page.text()).toContain("&lt;b&gt;Phone&lt;/b&gt;");
  });
});
