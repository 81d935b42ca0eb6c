import type { Locale } from "@/i18n/locale";
import type { Translator } from "@/i18n/translator";
import { parseTime } from "@/timeline/text/parseTime";

/**
 * A text with more than `over` lines or `chars` characters is long. Folded, it shows `keep` lines,
 * the last of them "…", and never more than `chars` characters.
 */
export const USER_MSG_FOLD = { over: 24, keep: 20, chars: 10_240 };

/** Screen readers get this many characters of a message. */
export const USER_A11Y_CHARS = 200;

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

export function userA11yLabel(text: string, limit = USER_A11Y_CHARS): string {
  const plain = text.replace(/\s+/g, " ").trim();
  const characters = [...plain];
  if (characters.length <= limit) return plain;
  return `${characters.slice(0, limit).join("").trimEnd()}…`;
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
