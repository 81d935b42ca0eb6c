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
