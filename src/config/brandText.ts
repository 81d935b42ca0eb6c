import { BRAND } from "./brand";

type Language = "zh" | "en";

/** Fills "{brand}" and "{product}". */
export function brandText(text: string, brand = BRAND, language: Language = "zh"): string {
  return text
    .replaceAll("{brand}", () => brand.name)
    .replaceAll("{product}", () => brand.productName[language]);
}

/** Fills a message: a text as `brandText` does; a function gets both names beside its own values. */
export function fill<T>(message: T, brand = BRAND, language: Language = "zh"): T {
  if (typeof message === "string") return brandText(message, brand, language) as T & string;
  if (typeof message !== "function") return message;
  const names = { brand: brand.name, product: brand.productName[language] };
  return ((values?: object) => message({ ...names, ...values })) as T;
}

/** A table of messages in both languages, with the brand filled into each. */
export function withBrand<T extends Record<string, { zh: unknown; en: unknown }>>(
  messages: T,
  brand = BRAND,
): T {
  const filled = Object.entries(messages).map(([key, message]) => [
    key,
    { ...message, zh: fill(message.zh, brand, "zh"), en: fill(message.en, brand, "en") },
  ]);
  return Object.fromEntries(filled);
}
