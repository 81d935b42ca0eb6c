import { getLocales } from "expo-localization";
import type { Locale } from "./locale";

/** The language of the device's first choice: Chinese of any region or script, else English. */
export function deviceLocale(): Locale {
  return getLocales()[0]?.languageCode === "zh" ? "zh-CN" : "en";
}
