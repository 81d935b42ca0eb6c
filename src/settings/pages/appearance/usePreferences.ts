import { useThemeSettings } from "@/design/theme/ThemeProvider";
import { type Locale, setLocale } from "@/i18n/locale";
import { useLocale } from "@/i18n/useLocale";
import { type AppearancePrefs, saveAppearancePrefs } from "@/services/remembered/appearance";
import { useServices } from "@/services/useServices";

/** Language and look: a choice shows at once, and is kept on the device. */
export function usePreferences() {
  const { storage } = useServices().platform;
  const locale = useLocale();
  const { settings, set } = useThemeSettings();
  const keep = (patch: AppearancePrefs) => {
    // A choice that can't be stored still holds until the app stops.
    saveAppearancePrefs(storage, patch).catch(() => {});
  };
  return {
    ...settings,
    locale,
    setLocale(next: Locale) {
      setLocale(next);
      keep({ locale: next });
    },
    setLook(patch: Omit<AppearancePrefs, "locale">) {
      set(patch);
      keep(patch);
    },
  };
}
