import { getCalendars, getLocales } from "expo-localization";
import { Platform } from "react-native";
import { deviceLanguages } from "@/i18n/deviceLanguages";
import type { LocalHints } from "./mainlandHint";

/** A browser takes 20 ms to tell its time zone, so nobody asks for that before it is needed. */
export function localHints(): LocalHints {
  return {
    get timeZone() {
      return getCalendars()[0]?.timeZone ?? undefined;
    },
    // A browser knows no more of it than its first language tells.
    countryCode: Platform.OS === "web" ? undefined : (getLocales()[0]?.regionCode ?? undefined),
    languages: deviceLanguages(),
    utcOffsetMinutes: -new Date().getTimezoneOffset(),
  };
}
