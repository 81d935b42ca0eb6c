import { useEffect } from "react";
import { Appearance } from "react-native";
import { WindowSigns } from "@/common/navigation/SystemSigns";
import { statusBarStyle, useTheme, useThemeSettings } from "@/design";

/**
 * What the system itself draws follows the app: its signs at the top, Android's buttons below, and the
 * keyboard, dialogs and pickers.
 */
export function ThemedSystem() {
  const signs = statusBarStyle(useTheme());
  const { mode } = useThemeSettings().settings;
  useEffect(() => Appearance.setColorScheme(mode === "system" ? "unspecified" : mode), [mode]);
  return <WindowSigns signs={signs} />;
}
