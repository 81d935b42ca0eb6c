import { BRAND } from "@/config/brand";
import { brandText } from "@/config/brandText";
import { errorText, saysWhatHelps } from "@/core/api/errors";
import type { ZhEnMsg } from "@/core/pair";
import { dictionary } from "./dictionary";
import { type Locale, languageOf } from "./locale";

export type TextValues = Readonly<Record<string, string | number>>;

export type Translator = {
  /** The text for an English one, with the brand filled in. */
  t(text: string): string;
  /** As `t`, with each `{name}` replaced by the value of that name. */
  tf(text: string, values: TextValues): string;
  /** The reader's side of a bilingual pair. */
  zhEn(pair: ZhEnMsg): string;
  /** The text of anything that was thrown. A `fixed` one takes its place unless that says what helps. */
  errText(error: unknown, fixed?: string): string;
};

/** Puts each value where `{name}` stands. A name without a value stays as it is. */
export const fillVars = (template: string, vars: TextValues): string =>
  template.replace(/\{(\w+)\}/g, (placeholder, name: string) =>
    Object.hasOwn(vars, name) ? String(vars[name]) : placeholder,
  );

function createTranslator(locale: Locale): Translator {
  const language = languageOf(locale);
  const t = (text: string) => {
    const found = language === "zh" ? dictionary.get(text) : undefined;
    return brandText(found ?? text, BRAND, language);
  };
  return {
    t,
    tf: (text, values) => fillVars(t(text), values),
    zhEn: (pair) => pair[language],
    errText: (error, fixed) =>
      fixed === undefined || saysWhatHelps(error) ? errorText(error, language) : fixed,
  };
}

const english = createTranslator("en");
const chinese = createTranslator("zh-CN");

/** Always the same functions for a language: what is memoised on them renews with it, and only then. */
export function translatorFor(locale: Locale): Translator {
  return locale === "en" ? english : chinese;
}
