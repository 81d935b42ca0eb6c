import { textKey } from "@/i18n/textKey";

export const CLOUD_UNAVAILABLE_KEY = textKey(
  "The cloud host isn’t available right now, so this message hasn’t started.",
);

/** The service refused because the operation needs the paid plan. */
export function isPlanErrorCode(code: unknown): boolean {
  return code === "ENTITLEMENT_REQUIRED" || code === "PLAN_REQUIRED";
}

export const isPlanError = (error: unknown): boolean =>
  typeof error === "object" && error !== null && "code" in error && isPlanErrorCode(error.code);

/** What to say of a failure for want of the plan, in English for `t`; nothing for any other. */
export const planErrorKey = (error: unknown): string | undefined =>
  isPlanError(error) ? CLOUD_UNAVAILABLE_KEY : undefined;
