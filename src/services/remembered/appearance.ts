import { fieldsOf } from "@/core/contract/outsideData";
import type { KvStorage } from "@/core/ports";
import { SerialQueue } from "@/core/serialQueue";
import { FAMILIES } from "@/design/theme/families";
import type { ThemeSettings } from "@/design/theme/ThemeProvider";
import type { Locale } from "@/i18n/locale";
import { chosen, oneOf } from "./storedRecord";

/** The order is that of the pages which offer them. */
export const LOCALES = ["zh-CN", "en"] as const satisfies readonly Locale[];
export const MODES = [
  "system",
  "light",
  "dark",
] as const satisfies readonly ThemeSettings["mode"][];

/** How the app looks on this device, whoever is signed in. What was never chosen is absent. */
export type AppearancePrefs = {
  locale?: Locale;
  family?: ThemeSettings["family"];
  mode?: ThemeSettings["mode"];
};

export type StartupAppearance = { locale?: Locale; theme: Partial<ThemeSettings> };

const APPEARANCE_NS = "prefs";
const APPEARANCE_KEY = "mobile.appearance";

/** One after another, so that each reads what the one before it wrote. */
const writes = new SerialQueue();

/** Keeps the fields that make sense, each judged by itself. */
export function parseAppearancePrefs(value: unknown): AppearancePrefs {
  const { locale, family, mode } = fieldsOf(value);
  return chosen({
    locale: oneOf(LOCALES, locale),
    family: oneOf(FAMILIES, family),
    mode: oneOf(MODES, mode),
  });
}

/** Never rejects: what can't be read counts as never chosen. */
export async function loadAppearancePrefs(storage: KvStorage): Promise<AppearancePrefs> {
  return parseAppearancePrefs(
    await storage.get(APPEARANCE_NS, APPEARANCE_KEY).catch(() => undefined),
  );
}

export function parseStartupAppearance(value: unknown): StartupAppearance {
  const { locale, ...theme } = parseAppearancePrefs(value);
  return chosen({ locale, theme });
}

export async function loadStartupAppearance(storage: KvStorage): Promise<StartupAppearance> {
  return parseStartupAppearance(await loadAppearancePrefs(storage));
}

/** Merges into what is stored, and resolves with the whole record. */
export function saveAppearancePrefs(
  storage: KvStorage,
  patch: AppearancePrefs,
): Promise<AppearancePrefs> {
  return writes.run(async () => {
    const prefs = { ...(await loadAppearancePrefs(storage)), ...parseAppearancePrefs(patch) };
    await storage.set(APPEARANCE_NS, APPEARANCE_KEY, prefs);
    return prefs;
  });
}
