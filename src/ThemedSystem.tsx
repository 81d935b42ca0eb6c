import { NavigationBar } from "expo-navigation-bar";
import { useEffect } from "react";
import { Appearance, StatusBar } from "react-native";
import { SCREEN_HAS_SIGNS } from "@/common/navigation/SystemSigns";
import { statusBarStyle, useTheme, useThemeSettings } from "@/design";

/**
 * What the system itself draws follows the app: its signs at the top, Android's buttons below, and the
 * keyboard, dialogs and pickers.
 */
export function ThemedSystem() {
  const signs = statusBarStyle(useTheme());
  const { mode } = useThemeSettings().settings;
  useEffect(() => Appearance.setColorScheme(mode === "system" ? "unspecified" : mode), [mode]);
  return (
    <>
      {SCREEN_HAS_SIGNS ? null : <StatusBar barStyle={`${signs}-content`} />}
      <NavigationBar style={signs} />
    </>
  );
}
