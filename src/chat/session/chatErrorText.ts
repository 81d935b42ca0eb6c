import type { OutboxEntry } from "@/core/outbox/outboxEntry";
import { CLOUD_UNAVAILABLE_KEY, isPlanErrorCode, planErrorKey } from "@/data/plan/planError";
import { getLocale } from "@/i18n/locale";
import { type Translator, translatorFor } from "@/i18n/translator";
import { ReplyTimeout } from "./inTime";

/**
 * The text of a failure in the chat and its sheets. It defaults to the current language, which
 * suits a toast; a component that renders the text passes the translator from `useT`.
 */
export function chatErrorText(
  error: unknown,
  translator: Translator = translatorFor(getLocale()),
): string {
  if (error instanceof ReplyTimeout) return translator.t("No response in time. Try again.");
  const key = planErrorKey(error);
  return key ? translator.t(key) : translator.errText(error);
}

/** Why a message is still in the outbox. */
export function outboxFailText(
  { errorCode, errorMsg, errorText }: Pick<OutboxEntry, "errorCode" | "errorMsg" | "errorText">,
  { t, zhEn }: Translator,
): string {
  if (isPlanErrorCode(errorCode)) return t(CLOUD_UNAVAILABLE_KEY);
  return errorMsg ? zhEn(errorMsg) : (errorText ?? t("Not sent"));
}
