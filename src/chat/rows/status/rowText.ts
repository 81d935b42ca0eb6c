import type { ZhEnMsg } from "@/core/pair";
import type { Translator } from "@/i18n/translator";

/** What a row says, in the reader's language where the row knows both. */
export const rowText = (
  { msg, text }: { readonly msg?: ZhEnMsg; readonly text: string },
  { zhEn }: Translator,
): string => (msg ? zhEn(msg) : text);
