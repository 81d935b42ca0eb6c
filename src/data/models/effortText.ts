import type { Locale } from "@/i18n/locale";
import { textKey } from "@/i18n/textKey";
import { translatorFor } from "@/i18n/translator";

/** The dictionary's "Light" is the opposite of "Dark". */
export function effortKey(label: string, locale: Locale): string {
  return locale === "zh-CN" && label === "Light" ? textKey("Light (reasoning effort)") : label;
}

/** A component hands in what `useLocale` gives. */
export function effortText(label: string, locale: Locale): string {
  return translatorFor(locale).t(effortKey(label, locale));
}
