import type { Translator } from "@/i18n/translator";

/** A text to show: as it is if `raw`, else the English one that is to be translated. */
export type KeyOrRaw = { key: string; raw: boolean };

export const raw = (key: string): KeyOrRaw => ({ key, raw: true });
export const toTranslate = (key: string): KeyOrRaw => ({ key, raw: false });

export const shownText = (text: KeyOrRaw, { t }: Pick<Translator, "t">): string =>
  text.raw ? text.key : t(text.key);
