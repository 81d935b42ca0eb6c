import type { TextValues, Translator } from "@/i18n/translator";

/**
 * A text that is kept as data and translated when it is rendered; `key` is marked with `textKey`.
 */
export type KeyedMsg = { key: string; vars?: TextValues };

export function msgText({ key, vars }: KeyedMsg, { t, tf }: Translator): string {
  return vars ? tf(key, vars) : t(key);
}
