import type { OutboxEntry } from "@/core/outbox/outboxEntry";
import { CLOUD_UNAVAILABLE_KEY, isPlanError, isPlanErrorCode } from "@/data/plan/planError";
import { getLocale } from "@/i18n/locale";
import { type Translator, translatorFor } from "@/i18n/translator";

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
