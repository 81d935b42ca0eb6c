import { type Translator, translatorFor } from "./translator";
import { useLocale } from "./useLocale";

/** Everything a component needs to say something; new functions for each language, else the same ones. */
export function useT(): Translator {
  return translatorFor(useLocale());
}
