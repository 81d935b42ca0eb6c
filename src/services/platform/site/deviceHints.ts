import { getCalendars, getLocales } from "expo-localization";
import type { LocalHints } from "./mainlandHint";

/** Language tags of the user's preferred locales, the most wanted first. */
export const preferredLanguages = () => getLocales().map((locale) => locale.languageTag);

export function localHints(): LocalHints {
  return {
    timeZone: getCalendars()[0]?.timeZone ?? undefined,
    countryCode: getLocales()[0]?.regionCode ?? undefined,
    languages: preferredLanguages(),
    utcOffsetMinutes: -new Date().getTimezoneOffset(),
  };
}
