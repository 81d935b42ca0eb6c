import { createServer, type IncomingMessage, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { test as base, expect } from "./journey";

const HOST = "clerk.corvane.example";
const SITE = `https://${HOST}`;

const HOUR_S = 3600;

const base64Url = (value: object) => Buffer.from(JSON.stringify(value)).toString("base64url");
/** A token of which Clerk's kit reads the first two parts, the gateway the last. */
function token(): string {
  const now = Math.floor(Date.now() / 1000);
  const claims = { sid: "sess_1", iat: now, exp: now + HOUR_S };
  return [base64Url({ alg: "none" }), base64Url(claims), "clerk_usr_mara"].join(".");
}

/** Clerk's own service, as far as its kit asks here. Google lets everybody in. */
function clerkService(): Server {
  const session = {
    id: "sess_1",
    status: "active",
    user: { id: "user_mara" },
    last_active_token: { jwt: token() },
  };
  const signIn = {
    id: "sia_1",
    created_session_id: null as string | null,
    first_factor_verification: { external_verification_redirect_url: `${SITE}/google` },
  };
  const replies: Record<string, object> = {
    "/v1/environment": { id: "env_corvane" },
    "/v1/client/sign_ins": signIn,
    "/v1/client/sign_ins/sia_1": signIn,
    "/v1/client/sessions/sess_1/touch": session,
  };
  return createServer(({ url = "" }, reply) => {
    const { pathname, searchParams } = new URL(url, SITE);
    if (pathname === "/google") {
      reply.writeHead(302, { Location: "corvane://sso-callback?rotating_token_nonce=once" }).end();
      return;
    }
    if (searchParams.get("rotating_token_nonce") === "once") signIn.created_session_id = session.id;
    const sessions = signIn.created_session_id ? [session] : [];
    const client = { id: "client_phone", sign_in: signIn, sessions };
    reply.setHeader("Content-Type", "application/json");
    reply.setHeader("Authorization", token());
    reply.end(JSON.stringify({ response: replies[pathname] ?? client, client }));
  });
}

/** A phone whose app signs in through Clerk. */
const test = base.extend<{ clerk: Server }>({
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads a fixture's needs from this pattern.
  clerk: async ({}, use) => {
    const clerk = clerkService();
    await new Promise<void>((resolve) => clerk.listen(0, "127.0.0.1", resolve));
    await use(clerk);
    clerk.close();
  },
  phone: async ({ phone, clerk }, use) => {
    const { device } = phone;
    const { port } = clerk.address() as AddressInfo;
    device.stubs.set(HOST, `http://127.0.0.1:${port}`);
    const service = device.settings.EXPO_PUBLIC_LOCAL_SERVICE ?? "";
    device.settings = {
      EXPO_PUBLIC_ENVIRONMENT: "test",
      EXPO_PUBLIC_TEST_API: service,
      EXPO_PUBLIC_TEST_GATEWAY: service,
      EXPO_PUBLIC_TEST_CLERK_KEY: `pk_live_${btoa(`${HOST}$`)}`,
      EXPO_PUBLIC_LOGIN_METHOD: "clerk",
    };
    await use(phone);
  },
});

test("a sign-in through Clerk that starts without network works once it is back", async ({
  phone,
}) => {
  const { device } = phone;
  device.isOnline = false;
  phone.start();
  await phone.see(/^Network connection failed\./);
  await phone.see("Retry");
  device.isOnline = true;
  await phone.tap("Sign up");
  await phone.see("Sign up with Google");
  expect(phone.find(/^Network connection failed\./)).toBeUndefined();
});

for (const meanwhile of ["somebody looks at the app", "Android ends the app’s window"]) {
  test(`${meanwhile} during a sign-in with Google, which is finished all the same`, async ({
    phone,
    system,
  }) => {
    const endsWindow = meanwhile.startsWith("Android");
    test.skip(endsWindow && system !== "android", "An iPhone’s window lasts as long as its app.");
    const { device } = phone;
    phone.start();
    device.lingers = true;
    await phone.tap("Continue with Google");
    const finish = await phone.until(() => device.finishInBrowser, "Google's page");
    if (endsWindow) phone.endWindow();
    else {
      phone.comeBack();
      await phone.atRest();
      phone.leave();
    }
    finish();
    await phone.see("Menu");
    expect(device.secrets.has("__clerk_client_jwt")).toBe(true);
    expect([...device.movingSecrets], "what a backup takes along").toEqual([]);
  });
}

test("whoever begins anew in another window of the app is signed in by that attempt alone", async ({
  phone,
  clerk,
  system,
}) => {
  test.skip(system !== "android", "An iPhone’s window lasts as long as its app.");
  const { device } = phone;
  let finished = 0;
  clerk.on("request", ({ url }: IncomingMessage) => {
    if (url?.includes("rotating_token_nonce")) finished += 1;
  });
  const begin = async () => {
    device.finishInBrowser = undefined;
    await phone.tap("Continue with Google");
    return phone.until(() => device.finishInBrowser, "Google's page");
  };
  phone.start();
  device.lingers = true;
  await begin();
  phone.endWindow();
  phone.openWindow();
  await phone.atRest();
  const finish = await begin();
  finish();
  await phone.see("Menu");
  await phone.atRest();
  expect(finished).toBe(1);
});
