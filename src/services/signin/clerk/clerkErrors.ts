import { fieldsOf } from "@/core/contract/outsideData";
import { ownValue } from "@/core/ownValue";
import { failure, type SignInError, type SignInReason } from "../signInError";

const REASONS: Readonly<Record<string, SignInReason>> = {
  form_identifier_not_found: "account_not_found",
  invitation_account_not_exists: "account_not_found",
  form_identifier_exists: "account_exists",
  form_param_format_invalid: "invalid_email",
  form_email_address_blocked: "invalid_email",
  form_param_missing: "invalid_email",
  form_code_incorrect: "code_incorrect",
  verification_failed: "code_incorrect",
  verification_expired: "code_expired",
  form_password_incorrect: "password_incorrect",
  form_password_pwned: "password_reset",
  form_password_compromised: "password_reset",
  too_many_requests: "rate_limited",
  rate_limit_exceeded: "rate_limited",
  network_error: "network",
  user_locked: "account_locked",
};

/** A failure in the kit's own form. */
export class ClerkFailure extends Error {
  constructor(
    readonly code: string,
    message: string = code,
  ) {
    super(message);
    this.name = "ClerkFailure";
  }
}

export function clerkErrorCode(error: unknown): string | null {
  const { errors, code } = fieldsOf(error);
  const first = Array.isArray(errors) ? fieldsOf(errors[0]).code : undefined;
  const found = typeof first === "string" ? first : code;
  return typeof found === "string" ? found : null;
}

export function mapClerkError(error: unknown): SignInError {
  const known = ownValue(REASONS, clerkErrorCode(error) ?? "");
  if (known) return failure(known);
  const { status, name, message } = fieldsOf(error);
  if (status === 429) return failure("rate_limited");
  if (name === "AbortError" || name === "CancellationError") return failure("cancelled");
  const text = `${message}${name}`.toLowerCase().replace(/\s/g, "");
  return failure(/networkerror|networkrequestfailed/.test(text) ? "network" : "unknown");
}
