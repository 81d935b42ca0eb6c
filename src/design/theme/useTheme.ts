import { useColorScheme } from "react-native";
import { useThemeSettings } from "./ThemeProvider";
import { type Theme, themeFor } from "./theme";

/**
 * The current theme. A view that calls it renders again when the settings or the device's mode
 * change.
 */
export function useTheme(): Theme {
  const { family, mode, skin } = useThemeSettings().settings;
  const device = useColorScheme() === "dark" ? "dark" : "light";
  return themeFor(skin === "auto" ? "android" : skin, family, mode === "system" ? device : mode);
}
