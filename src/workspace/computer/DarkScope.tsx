import type { ReactNode } from "react";
import { type Theme, ThemeProvider, themeFor, useTheme, useThemeSettings } from "@/design";

/** What lies over a desktop is dark in every mode, as the desktop's own frame. */
export function DarkScope({ children }: { children: ReactNode }) {
  const { settings } = useThemeSettings();
  return (
    <ThemeProvider
      key={`${settings.family} ${settings.skin}`}
      initial={{ ...settings, mode: "dark" }}
    >
      {children}
    </ThemeProvider>
  );
}

/** The same look for one view alone. */
export function useDarkTheme(): Theme {
  const { skin, family } = useTheme();
  return themeFor(skin, family, "dark");
}
