import { currentSite } from "@/config/activeSite";
import { siteLinks } from "@/config/siteLinks";
import { textKey } from "@/i18n/textKey";
import type { BrowserSignInState } from "./browserSignInFlow";
import type { SsoProvider } from "./clerk/clerkKit";
import type { SignInState } from "./clerk/signInFlow";
import { failure } from "./signInError";

/*
 * What the login screen shows for each state of a sign-in. All texts are English ones that the
 * screen translates.
 */

/** The control that started what runs now. The last step of a sign-in has no button of its own. */
export type LoginOrigin = null | "password" | "verify" | "retry" | SsoProvider;

/** A busy button shows a spinner. */
export type ButtonView = { busy: boolean; title: string };

export type LoginView = {
  /** Nothing can be started. */
  locked: boolean;
  /** The alert's "Cancel" or "Retry" must come first. */
  blocked: boolean;
  apple: ButtonView;
  google: ButtonView;
  github: ButtonView;
  send: ButtonView;
  password: ButtonView;
  verify: ButtonView;
  retry: ButtonView;
  /** For under the fields. */
  fieldError: string | null;
  alert: string | null;
};

export type BrowserLoginView = {
  locked: boolean;
  primary: ButtonView & { action: "signIn" | "retry" };
  cancel: boolean;
  alert: string | null;
};

/** The sections of the screen, from top to bottom. The developer's sections render nothing yet. */
export const LOGIN_SECTIONS = {
  clerk: ["hero", "alert", "providers", "email", "switch", "terms", "dev", "devApiBase"],
  browser: ["hero", "alert", "continue", "terms", "dev"],
} as const;

const RESEND_S = 60;

const SIGNING_IN = textKey("Signing in…");
const RETRY = textKey("Retry");
const BROWSER_BUSY = textKey("Signing in in your browser…");

const PROVIDER_TITLES = {
  signIn: {
    apple: textKey("Continue with Apple"),
    google: textKey("Continue with Google"),
    github: textKey("Continue with GitHub"),
  },
  signUp: {
    apple: textKey("Sign up with Apple"),
    google: textKey("Sign up with Google"),
    github: textKey("Sign up with GitHub"),
  },
};
const PROVIDER_BUSY = { signIn: SIGNING_IN, signUp: textKey("Creating account…") };
const VERIFY_TITLES = {
  signIn: textKey("Verify and sign in"),
  signUp: textKey("Verify and sign up"),
};

export const NEW_TO_BRAND = textKey("New to {brand}?");

/** Both name the two pages as their links do, the terms first. */
export const TERMS_SENTENCE = {
  signIn: textKey("By continuing you agree to the {brand} Terms of Service and Privacy Policy."),
  signUp: textKey(
    "New accounts are created when you verify your email. By continuing you agree to the {brand} Terms of Service and Privacy Policy.",
  ),
};

export const CREDENTIAL_SWITCH = {
  code: textKey("Sign in with password"),
  password: textKey("Use email code instead"),
};

type LoginInput = Pick<SignInState, "busy" | "error" | "retryable" | "mode"> & {
  ready: boolean;
  failed: boolean;
  origin: LoginOrigin;
};

export function loginView(input: LoginInput): LoginView {
  const { busy, error, retryable, ready, failed, mode, origin } = input;
  const button = (name: LoginInput["busy"] | "retry", idle: string, running: string) => {
    const isBusy = busy !== null && (busy === name || (busy === "exchange" && origin === name));
    return { busy: isBusy, title: isBusy ? running : idle };
  };
  const provider = (name: SsoProvider) =>
    button(name, PROVIDER_TITLES[mode][name], PROVIDER_BUSY[mode]);
  const alerting = error && !error.field && error.reason !== "cancelled";
  // Here there must be an alert, since the way on leads through its buttons.
  const reason = failed ? "network" : retryable ? "unavailable" : undefined;
  return {
    locked: busy !== null || !ready,
    blocked: retryable,
    apple: provider("apple"),
    google: provider("google"),
    github: provider("github"),
    send: button("send", textKey("Send code"), textKey("Sending code…")),
    password: button("password", textKey("Sign in"), SIGNING_IN),
    verify: button("verify", VERIFY_TITLES[mode], textKey("Verifying…")),
    retry: button("retry", RETRY, SIGNING_IN),
    fieldError: error?.field ? error.message : null,
    alert: alerting ? error.message : reason ? failure(reason).message : null,
  };
}

export function browserLoginView(
  { busy, error, retryable }: BrowserSignInState,
  continueLabel: string,
): BrowserLoginView {
  const locked = busy !== null;
  const again = !locked && error !== null && retryable;
  return {
    locked,
    primary: {
      busy: locked,
      title: locked ? BROWSER_BUSY : again ? RETRY : continueLabel,
      action: again ? "retry" : "signIn",
    },
    cancel: locked,
    alert: error && error.reason !== "cancelled" ? error.message : null,
  };
}

/** Label of the link between code and password, where there is a choice. */
export function credentialSwitch(
  state: Pick<SignInState, "mode" | "step" | "credential" | "passwordAvailable">,
): string | null {
  const { mode, step, credential, passwordAvailable } = state;
  const choice = mode === "signIn" && step === "email" && passwordAvailable;
  return choice ? CREDENTIAL_SWITCH[credential] : null;
}

/** Whole seconds until a code may be sent again. */
export function resendLeft(sentAt: number | null, now: number): number {
  return sentAt === null ? 0 : Math.max(0, Math.ceil((sentAt + RESEND_S * 1000 - now) / 1000));
}

/** The mode that a link to the login screen asks for. */
export const flowMode = (text: string): SignInState["mode"] =>
  text === "signup" ? "signUp" : "signIn";

export type LegalPage = "terms" | "privacy";
export type TermsPart = { text: string; link?: LegalPage };

/** Cuts a translated sentence at the words that are links. */
export function termsParts(sentence: string, terms: string, privacy: string): TermsPart[] {
  const parts: TermsPart[] = [];
  let rest = sentence;
  for (const [link, label] of [
    ["terms", terms],
    ["privacy", privacy],
  ] as const) {
    const at = label === "" ? -1 : rest.indexOf(label);
    if (at < 0) continue;
    if (at > 0) parts.push({ text: rest.slice(0, at) });
    parts.push({ text: label, link });
    rest = rest.slice(at + label.length);
  }
  if (rest !== "") parts.push({ text: rest });
  return parts;
}

export const legalLink = (page: LegalPage, site = currentSite()): string => siteLinks(site)[page];
