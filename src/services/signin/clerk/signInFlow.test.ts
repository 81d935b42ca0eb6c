import { describe, expect, test } from "vitest";
import type { LoginResult } from "../loginResult";
import { ClerkFailure } from "./clerkErrors";
import type { ClerkKit, SsoOutcome } from "./clerkKit";
import { createFakeClerkKit } from "./fakeClerkKit";
import { SignInFlow } from "./signInFlow";

const NOW = 1_000_000;
const MARA = "mara@example.com";

/** The make-believe kit without its pauses, changed where a test needs it. */
function setup(change: Partial<ClerkKit> = {}) {
  const made = createFakeClerkKit(async () => {});
  const kit: ClerkKit = { ...made, ...change };
  const results: LoginResult[] = [];
  const traded: (string | null | undefined)[] = [];
  const flow = new SignInFlow({
    kit,
    now: () => NOW,
    async exchange(token) {
      const user = await token(false);
      traded.push(user);
      return results.shift() ?? { ok: true, userId: String(user) };
    },
  });
  return { flow, kit, results, traded, state: flow.store.getState };
}

const sendCode = (flow: SignInFlow) => flow.sendEmailCode(MARA);

const failing = (error: unknown) => ({ client: () => clientThatFails(error) });
const clientThatFails = (error: unknown) => {
  const create = () => Promise.reject(error);
  return { signIn: { create }, signUp: { create } };
};

describe("by a code", () => {
  test.each([
    ["signIn", ` ${MARA} `, "clerk_usr_mara"],
    ["signIn", "new@example.com", "clerk_usr_jonas"],
    ["signUp", MARA, "clerk_usr_mara"],
    ["signUp", "new@example.com", "clerk_usr_jonas"],
  ] as const)("%s with %s ends in the right account", async (mode, email, token) => {
    const { flow, state, traded } = setup();
    flow.setMode(mode);
    expect(await flow.sendEmailCode(email)).toBe(true);
    expect(state()).toMatchObject({ step: "code", email: email.trim(), sentAt: NOW, busy: null });
    expect(await flow.resendEmailCode()).toBe(true);
    expect(await flow.verifyEmailCode("000000")).toBe(false);
    expect(state()).toMatchObject({ step: "code", error: { reason: "code_incorrect" } });
    expect(await flow.verifyEmailCode("123 4-56")).toBe(true);
    expect([traded, state()]).toMatchObject([[token], { mode, step: "email", busy: null }]);
  });

  test("somebody else’s session doesn’t make up for a wrong code", async () => {
    const { flow, kit, traded } = setup();
    await sendCode(flow);
    await kit.activate("usr_old");
    expect(await flow.verifyEmailCode("000000")).toBe(false);
    expect(await flow.verifyEmailCode("123456")).toBe(true);
    expect(traded).toEqual(["clerk_usr_mara"]);
  });

  test("what can’t be right doesn’t reach Clerk", async () => {
    const { flow, state } = setup(failing(new Error("asked")));
    await flow.sendEmailCode("mara@example.c");
    expect(state().error?.reason).toBe("invalid_email");
    await flow.verifyEmailCode("12345");
    expect(state().error?.reason).toBe("code_missing");
  });

  test("another address ends the wait for the code", async () => {
    const { flow, state } = setup();
    await flow.sendEmailCode(MARA);
    flow.changeEmail();
    expect(await flow.verifyEmailCode("123456")).toBe(false);
    expect(state()).toMatchObject({ step: "email", sentAt: null, error: null });
  });
});

describe("by password", () => {
  const withPassword = (change: Partial<ClerkKit> = {}) => {
    const app = setup(change);
    app.flow.setCredential("password");
    return app;
  };

  test.each([
    ["nobody@example.com", "secret", "password_incorrect"],
    [MARA, "wrong", "password_incorrect"],
    [MARA, "", "password_missing"],
  ])("%s with “%s” fails as “%s”", async (email, password, reason) => {
    const { flow, state } = withPassword();
    expect(await flow.signInWithPassword(email, password)).toBe(false);
    expect(state().error?.reason).toBe(reason);
  });

  test.each([
    ["needs_second_factor", [{ strategy: "email_code" }], { step: "code", error: null }],
    ["needs_second_factor", [{ strategy: "totp" }], { error: { reason: "needs_more" } }],
    ["needs_new_password", [], { error: { reason: "password_reset" } }],
  ])("a right password with “%s” and factors %j", async (status, supportedSecondFactors, after) => {
    const made = createFakeClerkKit(async () => {});
    const client = made.client();
    const { flow, state } = withPassword({
      client: () =>
        client && {
          ...client,
          signIn: {
            create: async (params) => ({
              ...(await client.signIn.create(params)),
              status,
              supportedSecondFactors,
            }),
          },
        },
    });
    expect(await flow.signInWithPassword(MARA, "secret")).toBe(false);
    expect(state()).toMatchObject({ busy: null, ...after });
    if ("step" in after) expect(await flow.verifyEmailCode("123456")).toBe(true);
  });

  test("passwords that are no longer allowed give way to the code", () => {
    let enabled = true;
    let changed = () => {};
    const { flow, state } = withPassword({
      passwordSignInEnabled: () => enabled,
      onChange: (listener) => {
        changed = listener;
        return () => {};
      },
    });
    flow.watchClerk();
    expect(state().credential).toBe("password");
    enabled = false;
    changed();
    expect(state()).toMatchObject({ credential: "code", passwordAvailable: false });
    flow.setCredential("password");
    expect(state().credential).toBe("code");
  });
});

describe("by another account", () => {
  test.each<[SsoOutcome, string]>([
    [{ kind: "cancelled" }, "cancelled"],
    [{ kind: "incomplete" }, "needs_more"],
  ])("%j", async (outcome, reason) => {
    const { flow, state } = setup({ startSso: async () => outcome });
    expect(await flow.signInWithProvider("google")).toBe(false);
    expect(state()).toMatchObject({ busy: null, error: { reason } });
  });

  test.each([
    ["finishes the sign-in that the user left", async () => {}, ["clerk_usr_mara"]],
    ["is late once they have asked for a code", sendCode, []],
  ])("a page that leads back after all %s", async (_what, meanwhile, tokens) => {
    const session: SsoOutcome = { kind: "session", sessionId: "usr_mara" };
    let leadBack = () => {};
    const later = new Promise<() => Promise<SsoOutcome>>((resolve) => {
      leadBack = () => resolve(async () => session);
    });
    const { flow, state, traded } = setup({ startSso: async () => ({ kind: "cancelled", later }) });
    await flow.signInWithProvider("google");
    expect(state()).toMatchObject({ busy: null, error: { reason: "cancelled" } });
    flow.toggleMode();
    await meanwhile(flow);
    leadBack();
    await new Promise(setImmediate);
    expect(traded).toEqual(tokens);
  });

  test("a session that was left behind ends first", async () => {
    const { flow, kit, traded } = setup();
    await kit.activate("usr_old");
    expect(await flow.signInWithProvider("github")).toBe(true);
    expect(traded).toEqual(["clerk_usr_mara"]);
  });

  test("a session that the kit doesn’t know of costs one try", async () => {
    let isKnown = false;
    const { flow, kit } = setup({
      sessionId: () => (isKnown ? "usr_old" : undefined),
      load: async () => {
        isKnown = true;
      },
    });
    await kit.activate("usr_old");
    expect(await flow.signInWithProvider("github")).toBe(false);
    expect(await flow.signInWithProvider("github")).toBe(true);
  });
});

describe("when the gateway doesn’t take the session", () => {
  const network: LoginResult = { ok: false, reason: "network", retryable: true };

  test("a passing failure blocks everything but retry and reset", async () => {
    const { flow, kit, results, state, traded } = setup();
    results.push(network, network);
    await flow.signInWithProvider("google");
    expect(state()).toMatchObject({ retryable: true, error: { reason: "network" } });
    expect(await flow.sendEmailCode(MARA)).toBe(false);
    await flow.retry();
    expect(await flow.retry()).toBe(true);
    expect([traded.length, state().retryable]).toEqual([3, false]);

    results.push(network);
    await flow.signInWithProvider("google");
    await flow.reset();
    expect([state().retryable, state().error, kit.sessionId()]).toEqual([false, null, undefined]);
  });

  test("without a Clerk session there is nothing to retry with", async () => {
    const { flow, results, state } = setup({ sessionId: () => undefined });
    results.push(network);
    await flow.signInWithProvider("google");
    expect(state()).toMatchObject({ retryable: false, error: { reason: "network" } });
  });

  test("a refusal ends the Clerk session and leads back to the start", async () => {
    const { flow, kit, results, state } = setup();
    results.push({ ok: false, reason: "no_workbench", status: 403, retryable: false });
    await flow.sendEmailCode(MARA);
    await flow.verifyEmailCode("123456");
    expect(state()).toMatchObject({ step: "email", busy: null, error: { reason: "no_workbench" } });
    expect(kit.sessionId()).toBeUndefined();
  });
});

test.each([
  [{ errors: [{ code: "too_many_requests" }] }, "rate_limited"],
  [{ errors: [{ code: "constructor" }], status: 429 }, "rate_limited"],
  [new TypeError("Network request failed"), "network"],
  [new ClerkFailure("user_locked"), "account_locked"],
  [Object.assign(new Error("closed"), { name: "AbortError" }), "cancelled"],
  ["odd", "unknown"],
])("the kit throwing %j reads as “%s”", async (thrown, reason) => {
  const { flow, state } = setup(failing(thrown));
  await flow.sendEmailCode(MARA);
  expect(state()).toMatchObject({ busy: null, step: "email", error: { reason } });
});

test("a kit that hasn’t loaded reads as a network failure", async () => {
  const { flow, state } = setup({ client: () => undefined });
  await flow.signInWithProvider("google");
  expect(state().error?.reason).toBe("network");
});

test("what is overtaken by a reset changes nothing any more", async () => {
  const fail: ((error: Error) => void)[] = [];
  const { flow, state } = setup({
    startSso: () =>
      new Promise((_, reject) => {
        fail.push(reject);
      }),
  });
  const first = flow.signInWithProvider("google");
  await new Promise(setImmediate);
  await flow.reset();
  void flow.signInWithProvider("github");
  fail[0]?.(new Error("late"));
  await first;
  expect(state()).toMatchObject({ busy: "github", error: null });
});
