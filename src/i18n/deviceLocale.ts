import { deviceLanguages } from "./deviceLanguages";
import type { Locale } from "./locale";

/** The language of the device's first choice: Chinese of any region or script, else English. */
export function deviceLocale(): Locale {
  return /^zh\b/i.test(deviceLanguages()[0] ?? "") ? "zh-CN" : "en";
}
