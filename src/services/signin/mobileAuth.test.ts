import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { createMemorySecureStore, createSignInBrowser, nodeCrypto } from "@testing/signIn";
import { describe, expect, test, vi } from "vitest";
import { gatewayClient } from "@/config/login";
import { errorText } from "@/core/api/errors";
import { devToken } from "./devToken";
import { createMobileAuth, type MobileAuth, type MobileAuthOptions } from "./mobileAuth";

const REFRESH_KEY = "wb.auth.gateway-refresh.test";
const USER_KEY = "wb.auth.user.test";
const HOUR = 3_600_000;

function setup() {
  const local = startLocalService();
  const secure = createMemorySecureStore();
  const browser = createSignInBrowser(local);
  const heard: boolean[] = [];
  /** The app started once more on the same device. */
  const start = (options: Partial<MobileAuthOptions> = {}) => {
    const auth = createMobileAuth({
      env: { name: "test", gatewayBase: LOCAL_BASE_URL },
      client: gatewayClient("android"),
      deviceId: () => "device-1",
      deviceName: "Phone",
      secure,
      runtime: local.runtime,
      crypto: nodeCrypto,
      now: local.clock.wall,
      ...options,
    });
    auth.onChange((signedIn) => heard.push(signedIn));
    return auth;
  };
  const signIn = (auth: MobileAuth, by = browser) =>
    auth.signInWithBrowser({ authorizeBase: LOCAL_BASE_URL, browser: by, lang: "en" });
  const { trouble, gateway } = local.service;
  return { ...local, secure, browser, heard, start, signIn, trouble, gateway };
}

async function signedIn() {
  const app = setup();
  const auth = app.start();
  expect(await app.signIn(auth)).toEqual({ ok: true, userId: "usr_mara" });
  app.heard.length = 0;
  return { ...app, auth };
}

describe("staying signed in", () => {
  test("a restart knows the user without asking, and renews the token once for all who ask", async () => {
    const { start, service, network, heard } = await signedIn();
    const auth = start();
    network.online = false;
    expect(await auth.restore()).toBe(true);
    expect([auth.signedIn(), auth.userId(), auth.peek()]).toEqual([true, "usr_mara", null]);
    await expect(auth.getToken()).rejects.toThrow("网络不通，请稍后重试");
    network.online = true;
    // The gateway takes a refresh token once, so a second rotation would sign the user out.
    const [first, second] = await Promise.all([auth.getToken(), auth.getToken()]);
    expect(service.tokens.userOf(first?.access_token)).toBe("usr_mara");
    expect(second).toBe(first);
    expect(heard).toEqual([]);
    const next = start();
    await next.restore();
    expect(await next.getToken()).not.toBeNull();
  });

  test("the token at hand serves until a minute before its end", async () => {
    const { auth, clock, gateway } = await signedIn();
    const token = await auth.getToken();
    await clock.advance((gateway.lifetimes.service - 61) * 1000);
    expect(await auth.getToken()).toBe(token);
    await clock.advance(1000);
    expect(await auth.getToken()).not.toBe(token);
  });

  test.each([
    ["gateway.Rotate", { status: 401 }, "out"],
    ["gateway.Rotate", { status: 429 }, "kept"],
    ["gateway.Rotate", { status: 500 }, "kept"],
    ["gateway.Rotate", { cut: true }, "renewed"],
    ["gateway.Rotate", { cut: true, times: 2 }, "kept"],
    ["gateway.Rotate", { status: 200, page: true, times: 2 }, "kept"],
    ["gateway.Rotate", { status: 400, page: true, times: 2 }, "kept"],
    ["gateway.Rotate", { status: 401, page: true, times: 2 }, "kept"],
    ["gateway.Rotate", { status: 403, page: true, times: 2 }, "kept"],
    ["gateway.Exchange", { cut: true }, "renewed"],
    ["gateway.Exchange", { status: 401 }, "renewed"],
    ["gateway.Exchange", { status: 401, times: 2 }, "out"],
    ["gateway.Exchange", { status: 403 }, "out and revoked"],
    ["gateway.Exchange", { status: 503 }, "kept"],
    ["gateway.Exchange", { status: 401, page: true, times: 2 }, "kept"],
    ["gateway.Exchange", { status: 403, page: true, times: 2 }, "kept"],
  ])("%s answered %j: %s", async (operation, failure, outcome) => {
    const { auth, clock, trouble, gateway, secure, heard } = await signedIn();
    await clock.advance(HOUR);
    trouble.call({ operation, ...failure });
    const token = await auth.getToken().catch(() => "failed");
    const out = outcome.startsWith("out");
    expect(token).toEqual(out ? null : outcome === "kept" ? "failed" : expect.anything());
    expect([auth.signedIn(), secure.entries.has(REFRESH_KEY)]).toEqual([!out, !out]);
    expect(heard).toEqual(out ? [false] : []);
    await clock.settle();
    expect(gateway.revoked.length).toBe(outcome === "out and revoked" ? 1 : 0);
    if (!out) expect(await auth.getToken()).not.toBeNull();
  });

  // The gateway has spent the old credential by then, and the reply brings the new one.
  test.each([
    { sleeps: [60_000], reply: "arrives", outcome: "kept" },
    { sleeps: [60_000, 7_200_000, 60_000], reply: "arrives", outcome: "kept" },
    { sleeps: [], reply: "never comes", outcome: "kept" },
    { sleeps: [5000], reply: "is lost", outcome: "kept" },
    { sleeps: [60_000], reply: "is lost", outcome: "out" },
  ])(
    "a phone that sleeps $sleeps ms while a renewal’s reply is on its way, which then $reply: $outcome",
    async ({ sleeps, reply, outcome }) => {
      const { auth, clock, trouble, heard } = await signedIn();
      await clock.advance(2 * HOUR);
      const lost = reply === "is lost" && { cut: true };
      trouble.call({ operation: "gateway.Rotate", hold: true, afterEffect: true, ...lost });
      const asked = auth.getToken();
      for (const ms of sleeps) await clock.sleep(ms);
      if (reply === "never comes") await clock.advance(15_000);
      else trouble.release();
      expect(await asked).toEqual(outcome === "out" ? null : expect.any(Object));
      expect(heard).toEqual(outcome === "out" ? [false] : []);
    },
  );

  test("a line on which each reply takes 29 seconds renews a sign-in, and lets one begin", async () => {
    const { auth, clock, trouble, start, signIn } = await signedIn();
    await clock.advance(2 * HOUR);
    for (const operation of ["gateway.Rotate", "gateway.Redeem", "gateway.Exchange"])
      trouble.call({ operation, delayMs: 29_000, afterEffect: true, times: 9 });
    const token = auth.getToken();
    await clock.advance(58_000);
    expect(await token).not.toBeNull();
    const result = signIn(start());
    await clock.advance(58_000);
    expect(await result).toMatchObject({ ok: true });
  });

  test("the late reply to a renewal counts, though asking once more was refused", async () => {
    const { auth, clock, trouble, heard } = await signedIn();
    await clock.advance(2 * HOUR);
    trouble.call({ operation: "gateway.Rotate", delayMs: 20_000, afterEffect: true });
    trouble.call({ operation: "gateway.Rotate", status: 401 });
    const token = auth.getToken();
    await clock.advance(20_000);
    expect(await token).not.toBeNull();
    expect(heard).toEqual([]);
  });

  test("a renewal that the line holds up goes no further once another got through", async () => {
    const { clock, runtime, start } = await signedIn();
    const held: (() => void)[] = [];
    const arrived: string[] = [];
    const send: typeof runtime.http.send = async (request) => {
      if (held.length === 0) await new Promise<void>((resolve) => held.push(resolve));
      if (!request.signal?.aborted) arrived.push(request.url.slice(LOCAL_BASE_URL.length));
      return runtime.http.send(request);
    };
    const auth = start({ runtime: { ...runtime, http: { send } } });
    await auth.restore();
    const token = auth.getToken();
    await clock.advance(15_000);
    expect(await token).not.toBeNull();
    held[0]?.();
    await clock.settle();
    expect(arrived).toEqual(["/call/desktop/token", "/call/usr/workbench/token"]);
  });

  test("a gateway token that is refused before its time is renewed", async () => {
    const { auth, clock, trouble, secure } = await signedIn();
    const before = secure.entries.get(REFRESH_KEY);
    await clock.advance(HOUR / 2);
    trouble.call({ operation: "gateway.Exchange", status: 401 });
    expect(await auth.getToken()).not.toBeNull();
    expect(secure.entries.get(REFRESH_KEY)).not.toBe(before);
  });

  test("a store that takes no writes stops the renewal before the old credential is spent", async () => {
    const { auth, clock, secure } = await signedIn();
    await clock.advance(HOUR);
    secure.broken = true;
    const failure = await auth.getToken().catch((error: unknown) => error);
    expect(errorText(failure, "en")).toBe(
      "This device can’t save your sign-in right now. Try again later",
    );
    secure.broken = false;
    expect(await auth.getToken()).not.toBeNull();
  });

  test("a credential that couldn’t be stored is stored when the app leaves the screen", async () => {
    const { auth, clock, secure, start, trouble } = await signedIn();
    await clock.advance(HOUR);
    trouble.call({ operation: "gateway.Rotate", hold: true });
    const token = auth.getToken();
    await clock.settle();
    secure.broken = true;
    trouble.release();
    expect(await token).not.toBeNull();
    secure.broken = false;
    await auth.persist();
    const next = start();
    await next.restore();
    expect(await next.getToken()).not.toBeNull();
  });

  test("two windows of a browser share one sign-in, whichever renews it first", async () => {
    const { auth, clock, start, gateway } = await signedIn();
    const other = start();
    await other.restore();
    expect(await other.getToken()).not.toBeNull();
    for (const _hour of [1, 2]) {
      await clock.advance(HOUR);
      const tokens = await Promise.all([auth.getToken(), other.getToken()]);
      expect(tokens).not.toContain(null);
    }
    expect([auth.signedIn(), other.signedIn(), gateway.revoked]).toEqual([true, true, []]);
  });

  test("who signs in in another window takes over, and gets nothing that was asked for the user before", async () => {
    const app = await signedIn();
    const { auth, clock, heard } = app;
    await app.signIn(app.start(), createSignInBrowser(app, "usr_jonas"));
    heard.length = 0;
    await clock.advance(HOUR);
    const asked = await Promise.allSettled([auth.getToken(), auth.getToken()]);
    expect(asked.map(({ status }) => status)).toEqual(["rejected", "rejected"]);
    expect([heard, auth.userId()]).toEqual([[true], "usr_jonas"]);
    expect(await auth.getToken()).toMatchObject({ user_id: "usr_jonas" });
  });

  test("a look at the other windows that began before a sign-in doesn’t end it", async () => {
    const { start, signIn, secure, clock } = setup();
    let readOn = () => {};
    const auth = start({
      secure: {
        ...secure,
        async get(key) {
          const stored = await secure.get(key);
          if (key === USER_KEY) await new Promise<void>((resolve) => (readOn = resolve));
          return stored;
        },
      },
    });
    secure.look();
    await signIn(auth);
    readOn();
    await clock.settle();
    expect(auth.signedIn()).toBe(true);
  });

  test("who signs in again after another window has signed out stays so when it is looked at", async () => {
    const app = await signedIn();
    const { auth, secure, clock, trouble } = app;
    // The gateway's refusal leaves the user's id, a sign-out elsewhere deletes it.
    await clock.advance(HOUR);
    trouble.call({ operation: "gateway.Rotate", status: 401 });
    await auth.getToken();
    const other = app.start();
    await app.signIn(other);
    await other.signOut();
    await app.signIn(auth);
    secure.look();
    await clock.settle();
    expect(auth.signedIn()).toBe(true);
  });

  test.each(["before", "during"])(
    "who signs in in another window %s a renewal in this one is signed in in both",
    async (when) => {
      const app = await signedIn();
      const { auth, clock, secure, start, trouble } = app;
      const other = start();
      const change = () => app.signIn(other, createSignInBrowser(app, "usr_jonas"));
      await clock.advance(HOUR);
      if (when === "before") await change();
      trouble.call({ operation: "gateway.Rotate", hold: true, afterEffect: true });
      const asked = auth.getToken();
      await clock.settle();
      if (when === "during") await change();
      secure.look();
      await clock.settle();
      trouble.release();
      expect(await asked).toBeNull();
      await clock.settle();
      const third = start();
      await third.restore();
      for (const window of [auth, other, third]) {
        await clock.advance(HOUR);
        expect(await window.getToken()).toMatchObject({ user_id: "usr_jonas" });
      }
    },
  );

  test("a token that the service rejects is replaced, by one caller for all", async () => {
    const { auth, service, trouble } = await signedIn();
    const rejected = await auth.getToken();
    service.tokens.rejectAll();
    trouble.call({ operation: "gateway.Exchange", cut: true, times: 2 });
    await expect(auth.refresh(rejected)).rejects.toThrow("网络不通，请稍后重试");
    expect(await auth.refresh(rejected)).toBe(true);
    const renewed = await auth.getToken();
    expect(await auth.refresh(rejected)).toBe(true);
    expect(await auth.getToken()).toBe(renewed);
  });

  test("reports of a rejected token renew it three times a minute at most", async () => {
    const { auth, clock } = await signedIn();
    const seen = new Set([auth.peek()]);
    const report = async () => {
      auth.onUnauthenticated();
      await clock.settle();
      seen.add(auth.peek());
      return seen.size - 1;
    };
    expect([await report(), await report(), await report(), await report()]).toEqual([1, 2, 3, 3]);
    await clock.advance(60_000);
    expect(await report()).toBe(4);
  });
});

describe("signing in", () => {
  test("the login screen that goes away with the sign-in doesn’t undo it", async () => {
    const { start, signIn } = setup();
    const auth = start();
    auth.onChange(() => auth.cancelSignIn());
    expect(await signIn(auth)).toEqual({ ok: true, userId: "usr_mara" });
    expect(await auth.getToken()).not.toBeNull();
  });

  test.each([
    [
      "the user declines",
      "gateway.Return",
      { code: "access_denied" },
      { reason: "denied", retryable: false },
    ],
    [
      "the return is another’s",
      "gateway.Return",
      { code: "state_mismatch" },
      { reason: "state_mismatch" },
    ],
    ["the gateway is busy", "gateway.Redeem", { status: 429 }, { reason: "refused", status: 429 }],
    [
      "the gateway refuses",
      "gateway.Redeem",
      { status: 403, code: "no" },
      { reason: "refused", code: "no", retryable: false },
    ],
    ["the gateway fails", "gateway.Redeem", { status: 502 }, { reason: "unavailable" }],
    ["the network goes", "gateway.Redeem", { cut: true }, { reason: "network" }],
    [
      "the service doesn’t admit the user",
      "gateway.Exchange",
      { status: 403 },
      { reason: "no_workbench", retryable: false },
    ],
    ["the first token fails", "gateway.Exchange", { cut: true, times: 2 }, { reason: "network" }],
  ])("nothing stays when %s", async (_case, operation, failure, result) => {
    const { start, signIn, trouble, secure, heard } = setup();
    const auth = start();
    trouble.call({ operation, ...failure });
    expect(await signIn(auth)).toMatchObject({ ok: false, retryable: true, ...result });
    expect([auth.signedIn(), heard, [...secure.entries]]).toEqual([false, [], []]);
  });

  test("a gateway that never answers is given up", async () => {
    const { start, signIn, trouble, clock } = setup();
    trouble.call({ operation: "gateway.Redeem", hold: true });
    const result = signIn(start());
    await clock.advance(30_000);
    expect(await result).toMatchObject({ reason: "network", retryable: true });
  });

  test("a store that takes no writes gives the new credential back", async () => {
    const { start, signIn, secure, gateway, clock } = setup();
    secure.broken = true;
    expect(await signIn(start())).toMatchObject({ reason: "storage", retryable: false });
    await clock.settle();
    expect(gateway.revoked.length).toBe(1);
  });

  test("whoever cancels late isn’t signed in, and the credential goes back", async () => {
    const { start, signIn, trouble, clock, gateway, heard } = setup();
    const auth = start();
    trouble.call({ operation: "gateway.Exchange", hold: true });
    const result = signIn(auth);
    await clock.settle();
    auth.cancelSignIn();
    trouble.release();
    expect(await result).toMatchObject({ reason: "cancelled" });
    await clock.settle();
    expect([auth.signedIn(), heard, gateway.revoked.length]).toEqual([false, [], 1]);
  });

  test("whoever cancels at once sees no browser", async () => {
    const { start, signIn, browser } = setup();
    const auth = start();
    const result = signIn(auth);
    auth.cancelSignIn();
    expect([await result, browser.pages]).toMatchObject([{ reason: "cancelled" }, []]);
  });

  test("a forgotten browser is closed after ten minutes, and by the next attempt", async () => {
    const { start, signIn, clock, browser } = setup();
    const auth = start();
    const idle = { ...browser, open: () => new Promise<never>(() => {}) };
    const first = signIn(auth, idle);
    await clock.settle();
    const second = signIn(auth, idle);
    expect(await first).toMatchObject({ reason: "cancelled" });
    await clock.advance(600_000);
    expect(await second).toMatchObject({ reason: "timeout", retryable: true });
    expect([idle.dismissed, clock.pending()]).toEqual([2, 0]);
  });

  test.each([
    ["continue", 1_199_999, { ok: true }],
    ["deny", 1_199_999, { reason: "denied" }],
    ["continue", 1_200_000, { reason: "state_mismatch" }],
  ])(
    "the page of a sign-in that was given up may answer the next one: %s after %i ms",
    async (decision, wait, outcome) => {
      const { start, signIn, clock, browser } = setup();
      browser.decision = decision;
      const auth = start();
      const pages: string[] = [];
      let answerFirst = async () => {};
      const tab = {
        ...browser,
        open: (page: string) =>
          new Promise<Awaited<ReturnType<typeof browser.open>>>((resolve) => {
            pages.push(page);
            answerFirst = async () => resolve(await browser.open(pages[0] ?? ""));
          }),
      };
      const first = signIn(auth, tab);
      await clock.settle();
      auth.cancelSignIn();
      expect(await first).toMatchObject({ reason: "cancelled" });

      await clock.advance(wait);
      const second = signIn(auth, tab);
      await clock.settle();
      await answerFirst();
      expect(await second).toMatchObject(outcome);
    },
  );

  test.each<[string, (pages: string) => string, object, boolean]>([
    ["that it began", (pages) => pages, { ok: true }, false],
    [
      "that it knows nothing of",
      (pages) => pages.replace('"state":"', '"state":"x'),
      { reason: "state_mismatch" },
      true,
    ],
    ["that has had its answer", () => "[]", { reason: "callback", retryable: true }, true],
  ])(
    "an app that the system has ended meanwhile goes on with a sign-in %s",
    async (_which, change, outcome, isKept) => {
      const { start, signIn, browser, secure, clock } = setup();
      let page = "";
      const tab = {
        ...browser,
        open(address: string) {
          page = address;
          return new Promise<never>(() => {});
        },
        resume: () => browser.open(page),
      };
      void signIn(start(), tab);
      await clock.settle();
      const [[key, pages] = ["", ""], ...others] = secure.entries;
      expect([key.includes("pages"), others]).toEqual([true, []]);
      secure.entries.set(key, change(pages));
      expect(await start().resumeSignIn(tab)).toMatchObject(outcome);
      await clock.settle();
      expect(secure.entries.has(key)).toBe(isKept);
    },
  );

  test("an attempt that fails late leaves the sign-in that overtook it alone", async () => {
    const { start, signIn, secure, clock, gateway } = setup();
    let failWrite: (() => void) | undefined;
    const set = (key: string, value: string) =>
      failWrite
        ? secure.set(key, value)
        : new Promise<void>((_, reject) => {
            failWrite = () => reject(new Error("The store is locked"));
          });
    const auth = start({ secure: { ...secure, set } });
    const first = signIn(auth);
    await clock.settle();
    const second = signIn(auth);
    await clock.settle();
    failWrite?.();
    expect(await first).toMatchObject({ reason: "cancelled" });
    expect(await second).toMatchObject({ ok: true });
    await clock.settle();
    // What the first one obtained is given back.
    expect([auth.signedIn(), gateway.revoked.length]).toEqual([true, 1]);
  });

  test.each(["gateway.Authorize", "gateway.Bootstrap"])(
    "a Clerk sign-in waits 20 seconds for %s",
    async (operation) => {
      const { start, trouble, clock } = setup();
      trouble.call({ operation, hold: true });
      trouble.call({ operation: "gateway.Authorize", status: 409, code: "bootstrap_required" });
      const told = vi.fn();
      const auth = start();
      void auth.signInWithClerk(async () => "clerk_usr_mara").then(told);
      await clock.advance(19_999);
      expect(told).not.toHaveBeenCalled();
      await clock.advance(1);
      expect(told).toHaveBeenCalledWith({ ok: false, reason: "network", retryable: true });
    },
  );

  test("a Clerk user whom the gateway doesn’t know is set up once", async () => {
    const { start, trouble } = setup();
    const asked: boolean[] = [];
    const token = async (force: boolean) => {
      asked.push(force);
      return "clerk_usr_mara";
    };
    trouble.call({ operation: "gateway.Authorize", status: 401 });
    trouble.call({ operation: "gateway.Authorize", status: 409, code: "bootstrap_required" });
    expect(await start().signInWithClerk(token)).toEqual({ ok: true, userId: "usr_mara" });
    expect(asked).toEqual([false, true, false]);

    trouble.call({
      operation: "gateway.Authorize",
      status: 409,
      code: "bootstrap_required",
      times: 2,
    });
    expect(await start().signInWithClerk(token)).toMatchObject({ reason: "refused", status: 409 });
    expect(await start().signInWithClerk(async () => null)).toMatchObject({
      reason: "unavailable",
    });
  });
});

test("only a development build takes a developer’s token, and a rejected one signs out", async () => {
  const { start, heard, secure, clock } = setup();
  const token = devToken("mock.ann", clock.wall());
  await expect(start().signInWithToken(token)).rejects.toThrow("只有开发构建能用开发令牌登录");
  await start({ allowDevToken: true }).signInWithToken(token);
  const auth = start({ allowDevToken: true });
  expect([await auth.restore(), auth.userId(), await auth.getToken()]).toEqual([
    true,
    "ann",
    token,
  ]);
  expect(await start().restore()).toBe(false);
  auth.onUnauthenticated();
  await clock.settle();
  expect([auth.signedIn(), heard, [...secure.entries]]).toEqual([false, [true, false], []]);
});

describe("signing out", () => {
  test("leaves nothing behind, tells everyone once and gives the credential back", async () => {
    const { auth, secure, heard, gateway, clock } = await signedIn();
    const order: string[] = [];
    auth.onBeforeSignOut(async () => order.push((await auth.getToken()) ? "before" : "too late"));
    auth.onSignOut(() => order.push("hook"));
    auth.onChange(() => order.push("listener"));
    await auth.signOut();
    await clock.settle();
    expect(order).toEqual(["before", "hook", "listener"]);
    expect([auth.userId(), auth.peek(), await auth.getToken()]).toEqual([null, null, null]);
    expect([[...secure.entries], heard, gateway.revoked.length]).toEqual([[], [false], 1]);
  });

  test("tries for ten seconds to give the credential back", async () => {
    const { auth, clock, trouble } = await signedIn();
    trouble.call({ operation: "gateway.Revoke", hold: true });
    await auth.signOut();
    await clock.advance(9999);
    const waits = clock.pending();
    await clock.advance(1);
    expect(clock.pending()).toBe(waits - 1);
  });

  test("waits for a hook that hangs eight seconds, and no longer", async () => {
    const { auth, clock } = await signedIn();
    auth.onBeforeSignOut(() => new Promise(() => {}));
    const done = auth.signOut();
    await clock.advance(7999);
    expect(auth.signedIn()).toBe(true);
    await clock.advance(1);
    await done;
    expect(auth.signedIn()).toBe(false);
  });

  test("pressed twice, it doesn’t end the sign-in that comes next", async () => {
    const { auth, clock, signIn } = await signedIn();
    auth.onBeforeSignOut(() => new Promise(() => {}));
    const first = auth.signOut();
    await clock.advance(5000);
    const second = auth.signOut();
    await clock.advance(3000);
    await Promise.all([first, second]);
    await signIn(auth);
    await clock.advance(8000);
    expect(auth.signedIn()).toBe(true);
  });

  test("a write that was under way can’t bring the credential back", async () => {
    const { secure, start, clock } = await signedIn();
    const slow = {
      ...secure,
      set: async (key: string, value: string) => {
        await new Promise<void>((resolve) => clock.scheduler.setTimeout(resolve, 100));
        await secure.set(key, value);
      },
    };
    const auth = start({ secure: slow });
    await auth.restore();
    const token = auth.getToken();
    await clock.settle();
    const done = auth.signOut();
    await clock.advance(1000);
    await done;
    expect([await token, [...secure.entries]]).toEqual([null, []]);
  });

  test.each([
    ["gateway.Rotate", 2],
    ["gateway.Exchange", 1],
  ])("%s that is answered after the sign-out helps nobody", async (operation, revoked) => {
    const { auth, clock, trouble, gateway, secure } = await signedIn();
    await clock.advance(HOUR);
    trouble.call({ operation, hold: true });
    const token = auth.getToken();
    await clock.settle();
    await auth.signOut();
    trouble.release();
    expect(await token).toBeNull();
    await clock.settle();
    expect([gateway.revoked.length, [...secure.entries]]).toEqual([revoked, []]);
  });
});
