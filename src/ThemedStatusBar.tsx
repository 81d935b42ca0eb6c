import { NavigationBar } from "expo-navigation-bar";
import { StatusBar } from "react-native";
import { statusBarStyle, useTheme } from "@/design";

/** Keeps the system's own signs readable over the app: those at the top, and Android's buttons below. */
export function ThemedStatusBar() {
  const signs = statusBarStyle(useTheme());
  return (
    <>
      <StatusBar barStyle={`${signs}-content`} />
      <NavigationBar style={signs} />
    </>
  );
}
