import type { OutboxEntry } from "@/core/outbox/outboxEntry";
import { getLocale } from "@/i18n/locale";
import { textKey } from "@/i18n/textKey";
import { type Translator, translatorFor } from "@/i18n/translator";

export const CLOUD_UNAVAILABLE_KEY = textKey(
  "The cloud host isn’t available right now, so this message hasn’t started.",
);

/** The service refused because the operation needs the paid plan. */
export function isPlanErrorCode(code: unknown): boolean {
  return code === "ENTITLEMENT_REQUIRED" || code === "PLAN_REQUIRED";
}

const isPlanError = (error: unknown): boolean =>
  typeof error === "object" && error !== null && "code" in error && isPlanErrorCode(error.code);

/**
 * What the chat and its sheets tell of a failure. In the language of the moment, as a toast wants
 * it; a component that draws the text hands in what `useT` gave it.
 */
export function chatErrorText(
  error: unknown,
  translator: Translator = translatorFor(getLocale()),
): string {
  return isPlanError(error) ? translator.t(CLOUD_UNAVAILABLE_KEY) : translator.failureText(error);
}

/** Why a message is still here. */
export function outboxFailText(
  { errorCode, errorMsg, errorText }: Pick<OutboxEntry, "errorCode" | "errorMsg" | "errorText">,
  { t, zhEn }: Translator,
): string {
  if (isPlanErrorCode(errorCode)) return t(CLOUD_UNAVAILABLE_KEY);
  return errorMsg ? zhEn(errorMsg) : (errorText ?? t("Not sent"));
}
