import { expect, test } from "vitest";
import { BrowserSignInFlow } from "./browserSignInFlow";
import type { LoginFailure, LoginResult } from "./loginResult";

function setup() {
  const answers: ((result: LoginResult) => void)[] = [];
  let cancelled = 0;
  const flow = new BrowserSignInFlow({
    signIn: () => new Promise((resolve) => answers.push(resolve)),
    cancel: () => {
      cancelled += 1;
    },
  });
  return { flow, answers, state: flow.store.getState, cancelled: () => cancelled };
}

test("one press opens one browser, and what comes after a cancellation changes nothing", async () => {
  const { flow, answers, state, cancelled } = setup();
  const first = flow.signIn("");
  expect(await flow.signIn("")).toBe(false);
  flow.cancel();
  expect([state().busy, cancelled()]).toEqual([null, 1]);
  const second = flow.signIn("");
  answers[0]?.({ ok: false, reason: "cancelled", retryable: false });
  expect([await first, state().busy]).toEqual([false, "browser"]);
  answers[1]?.({ ok: true, userId: "ada" });
  expect([await second, state()]).toEqual([true, { busy: null, error: null, retryable: false }]);
  expect(answers).toHaveLength(2);
});

test.each<[Partial<LoginFailure>, string]>([
  [{ reason: "denied" }, "Authorization was declined in the browser."],
  [{ reason: "callback", code: "server_error" }, "Sign-in didn’t finish. Try again."],
  [{ reason: "refused", status: 429 }, "Too many attempts. Wait a moment and try again."],
  [{ reason: "refused", status: 403 }, "You don’t have permission to do this."],
  [{ reason: "refused", status: 400 }, "Sign-in was rejected. Try again."],
  [{ reason: "no_workbench", status: 403 }, "This account doesn’t have {product} access."],
])("%j reads “%s”", async (result, message) => {
  const { flow, answers, state } = setup();
  const done = flow.signIn("");
  answers[0]?.({ ok: false, reason: "unavailable", retryable: true, ...result });
  await done;
  expect(state()).toMatchObject({ busy: null, retryable: true, error: { message } });
  flow.clearError();
  expect(state()).toEqual({ busy: null, error: null, retryable: false });
});
