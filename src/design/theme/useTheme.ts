import { useColorScheme } from "react-native";
import { useThemeSettings } from "./ThemeProvider";
import { type Theme, themeFor } from "./theme";

/** The theme in force here; a view that calls it draws again when settings or the device change. */
export function useTheme(): Theme {
  const { family, mode, skin } = useThemeSettings().settings;
  const device = useColorScheme() === "dark" ? "dark" : "light";
  return themeFor(skin === "auto" ? "android" : skin, family, mode === "system" ? device : mode);
}
