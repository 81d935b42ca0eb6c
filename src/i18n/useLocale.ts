import { useSyncExternalStore } from "react";
import { getLocale, type Locale, onLocaleChange } from "./locale";

/** For dates, speech and requests in the reader's language. Texts come from `useT`. */
export function useLocale(): Locale {
  return useSyncExternalStore(onLocaleChange, getLocale, getLocale);
}
