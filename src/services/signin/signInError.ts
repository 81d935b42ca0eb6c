import { textKey } from "@/i18n/textKey";
import type { LoginFailure } from "./loginResult";

/** The reasons for which a sign-in can fail, each with its text. */
const MESSAGES = {
  account_not_found: textKey("No account uses this email. Sign up instead."),
  account_exists: textKey("An account already uses this email. Sign in instead."),
  invalid_email: textKey("Enter a valid email address."),
  code_incorrect: textKey("That code isn’t right. Check the email and try again."),
  code_expired: textKey("That code has expired. Send a new one."),
  code_missing: textKey("Enter the 6-digit code from the email."),
  password_missing: textKey("Enter your password."),
  password_incorrect: textKey("Email or password is incorrect."),
  password_unavailable: textKey(
    "This account doesn’t have a password. Sign in with an email code instead.",
  ),
  password_reset: textKey("This password needs to be reset. Sign in with an email code instead."),
  account_locked: textKey(
    "Too many failed attempts. This account is temporarily locked. Try again later.",
  ),
  rate_limited: textKey("Too many attempts. Wait a moment and try again."),
  cancelled: textKey("Sign-in was cancelled."),
  network: textKey("Network connection failed. Check your network and try again."),
  needs_more: textKey(
    "This account needs another sign-in step. Sign in on the {brand} website first.",
  ),
  no_workbench: textKey("This account doesn’t have {product} access."),
  forbidden: textKey("You don’t have permission to do this."),
  storage: textKey("Couldn’t save your sign-in on this device. Try again."),
  unavailable: textKey("Sign-in didn’t finish. Try again."),
  unknown: textKey("Sign-in didn’t finish. Try again."),
  timeout: textKey("Sign-in timed out. Try again."),
  state_mismatch: textKey("This sign-in couldn’t be verified. Try again."),
  denied: textKey("Authorization was declined in the browser."),
  rejected: textKey("Sign-in was rejected. Try again."),
  browser: textKey("Couldn’t open the browser. Try again."),
};

export type SignInReason = keyof typeof MESSAGES;

/** A failure as the login screen shows it. */
export type SignInError = {
  reason: SignInReason;
  /** An English text, to be translated when shown. */
  message: string;
  /** It belongs to what was typed, and so under the fields. */
  field: boolean;
};

const FIELD_REASONS = new Set<SignInReason>([
  "invalid_email",
  "code_incorrect",
  "code_expired",
  "code_missing",
  "account_not_found",
  "account_exists",
  "password_missing",
  "password_incorrect",
]);

export function failure(reason: SignInReason): SignInError {
  return { reason, message: MESSAGES[reason], field: FIELD_REASONS.has(reason) };
}

/** For a Clerk session that the gateway didn't take. */
export function mapExchangeFailure({ reason, status }: LoginFailure): SignInError {
  switch (reason) {
    case "network":
    case "no_workbench":
    case "storage":
    case "cancelled":
      return failure(reason);
    case "refused":
      return failure(status === 403 ? "forbidden" : status === 429 ? "rate_limited" : "unknown");
    default:
      return failure("unavailable");
  }
}

/** For a sign-in on the gateway's own page. */
export function mapBrowserFailure(result: LoginFailure): SignInError {
  const { reason, status } = result;
  switch (reason) {
    case "timeout":
    case "state_mismatch":
    case "denied":
    case "browser":
      return failure(reason);
    case "callback":
      return failure("unknown");
    case "refused":
      return status === 403 || status === 429 ? mapExchangeFailure(result) : failure("rejected");
    default:
      return mapExchangeFailure(result);
  }
}
