import { afterEach, describe, expect, test } from "vitest";
import { setLocale } from "@/i18n/locale";
import { t } from "@/i18n/t";
import {
  browserLoginView,
  credentialSwitch,
  loginView,
  resendLeft,
  TERMS_SENTENCE,
  termsParts,
} from "./loginView";
import { failure, type SignInReason } from "./signInError";

const idle = {
  busy: null,
  error: null,
  retryable: false,
  ready: true,
  failed: false,
  mode: "signIn",
  origin: null,
} as const;

type Input = Parameters<typeof loginView>[0];

/** What stands out: the busy buttons' titles, locks, and the messages. */
function look(input: Partial<Input>) {
  const { locked, blocked, fieldError, alert, ...buttons } = loginView({ ...idle, ...input });
  const busy = Object.values(buttons).flatMap((button) => (button.busy ? [button.title] : []));
  return { busy, locked, blocked, says: alert ?? fieldError };
}

describe("the Clerk form", () => {
  const again = "Sign-in didn’t finish. Try again.";
  test.each<[Partial<Input>, ReturnType<typeof look>]>([
    [{ ready: false }, { busy: [], locked: true, blocked: false, says: null }],
    [
      { ready: false, failed: true },
      { busy: [], locked: true, blocked: false, says: failure("network").message },
    ],
    [{ busy: "resend" }, { busy: [], locked: true, blocked: false, says: null }],
    [
      { busy: "google", mode: "signUp" },
      { busy: ["Creating account…"], locked: true, blocked: false, says: null },
    ],
    [
      { busy: "exchange", origin: "verify" },
      { busy: ["Verifying…"], locked: true, blocked: false, says: null },
    ],
    [
      { busy: "exchange", origin: "retry", retryable: true },
      { busy: ["Signing in…"], locked: true, blocked: true, says: again },
    ],
  ])("%j", (input, expected) => {
    expect(look(input)).toEqual(expected);
  });

  test.each<[SignInReason, boolean, string | null, string | null]>([
    ["cancelled", false, null, null],
    ["cancelled", true, again, null],
    ["network", true, failure("network").message, null],
    ["code_incorrect", true, again, failure("code_incorrect").message],
  ])("after “%s”, blocked %s", (reason, retryable, alert, fieldError) => {
    const view = loginView({ ...idle, error: failure(reason), retryable });
    expect(view).toMatchObject({ alert, fieldError });
  });
});

test("the browser button offers to retry only what a retry may mend", () => {
  const label = "Continue with {brand}";
  const error = failure("timeout");
  const title = (state: Partial<Parameters<typeof browserLoginView>[0]>) => {
    const { primary } = browserLoginView({ busy: null, error, retryable: true, ...state }, label);
    return [primary.title, primary.action];
  };
  expect(title({})).toEqual(["Retry", "retry"]);
  expect(title({ retryable: false })).toEqual([label, "signIn"]);
  expect(title({ busy: "browser" })).toEqual(["Signing in in your browser…", "signIn"]);
});

test("a code may be sent again exactly a minute after the last one", () => {
  const left = [0, 1, 59_999, 60_000, 90_000].map((ms) => resendLeft(1000, 1000 + ms));
  expect([...left, resendLeft(null, 0)]).toEqual([60, 60, 1, 0, 0, 0]);
});

test("password or code is a choice only where both lead on", () => {
  const state = { mode: "signIn", step: "email", credential: "code", passwordAvailable: true };
  const label = (change: object) => credentialSwitch({ ...state, ...change } as never);
  expect([label({}), label({ credential: "password" })]).toEqual([
    "Sign in with password",
    "Use email code instead",
  ]);
  expect([label({ mode: "signUp" }), label({ step: "code" })]).toEqual([null, null]);
});

describe("the terms sentence", () => {
  afterEach(() => setLocale("en"));

  test.each(["en", "zh-CN"] as const)("has both links in %s", (locale) => {
    setLocale(locale);
    for (const sentence of Object.values(TERMS_SENTENCE)) {
      const parts = termsParts(t(sentence), t("Terms of Service"), t("Privacy Policy"));
      expect(parts.map(({ link }) => link)).toEqual([
        undefined,
        "terms",
        undefined,
        "privacy",
        undefined,
      ]);
      expect(parts.map(({ text }) => text).join("")).toBe(t(sentence));
    }
  });

  test("stays whole where a label doesn’t occur", () => {
    expect(termsParts("Privacy, then Terms", "Terms", "Privacy")).toEqual([
      { text: "Privacy, then " },
      { text: "Terms", link: "terms" },
    ]);
    expect(termsParts("Nothing", "", "Privacy")).toEqual([{ text: "Nothing" }]);
    expect(termsParts("", "Terms", "Privacy")).toEqual([]);
  });
});
