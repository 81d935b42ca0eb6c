import type { Locale } from "@/i18n/locale";
import type { Translator } from "@/i18n/translator";
import { parseTime } from "@/timeline/text/parseTime";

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
