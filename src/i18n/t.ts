import type { ZhEnMsg } from "@/core/pair";
import { getLocale } from "./locale";
import { type TextValues, translatorFor } from "./translator";

/*
 * The translator of the current language, for code that no component draws from: a notification, a
 * sign-in, a file's name. Components and hooks take the same functions from `useT`.
 */

export const t = (text: string) => translatorFor(getLocale()).t(text);

export const tf = (text: string, values: TextValues) => translatorFor(getLocale()).tf(text, values);

export const zhEn = (pair: ZhEnMsg) => translatorFor(getLocale()).zhEn(pair);

export const errText = (error: unknown, fixed?: string) =>
  translatorFor(getLocale()).errText(error, fixed);
