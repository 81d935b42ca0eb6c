import type { Locale } from "@/i18n/locale";
import type { Translator } from "@/i18n/translator";
import { parseTime } from "@/timeline/text/parseTime";

/**
 * A text with more than `over` lines or `chars` characters is long. Folded, it shows `keep` lines,
 * the last of them "…", and never more than `chars` characters.
 */
export const USER_MSG_FOLD = { over: 24, keep: 20, chars: 10_240 };

export type UserFold = { long: boolean; keepLines: number; shown: string };

/** `lineCount` is that of the text as laid out, once it is known. */
export function userFold(text: string, lineCount?: number): UserFold {
  const { over, keep, chars } = USER_MSG_FOLD;
  return {
    long: text.length > chars || (lineCount ?? text.split("\n").length) > over,
    keepLines: keep - 1,
    shown: text.slice(0, chars),
  };
}

const LONG = { dateStyle: "medium", timeStyle: "medium" } as const;

/** Day and time to the second, as the language writes them. */
export function fullTime(at: string | undefined, locale: Locale, { t }: Translator): string {
  const time = parseTime(at);
  if (time === undefined) return t("Time unavailable");
  try {
    return new Intl.DateTimeFormat(locale, LONG).format(time);
  } catch {
    return new Date(time).toLocaleString();
  }
}
