import type { Translator } from "@/i18n/translator";

/** A text of the service in both languages, of which either may be missing. */
export type MaybePair = { zh?: string; en?: string };

/** The text in the user's language, else the one in the other. */
export function loc(
  pair: MaybePair | undefined | null,
  { zhEn }: Pick<Translator, "zhEn">,
): string {
  const zh = pair?.zh ?? "";
  const en = pair?.en ?? "";
  return zhEn({ zh: zh || en, en: en || zh });
}
