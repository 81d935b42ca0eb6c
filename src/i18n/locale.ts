export type Locale = "en" | "zh-CN";

/** The app's one language. Start-up sets the stored choice or the device's before the first render. */
let current: Locale = "en";
const listeners = new Set<() => void>();

export function getLocale(): Locale {
  return current;
}

/** Tells every listener before it returns, also when the language stays the same. */
export function setLocale(locale: Locale) {
  current = locale;
  for (const listener of [...listeners]) listener();
}

export function onLocaleChange(listener: () => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

/** The language as bilingual texts, the service and the account gateway name it. */
export function languageOf(locale: Locale): "zh" | "en" {
  return locale === "zh-CN" ? "zh" : "en";
}
