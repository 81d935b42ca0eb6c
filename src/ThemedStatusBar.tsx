import { StatusBar } from "react-native";
import { statusBarStyle } from "@/design/theme/skinLooks";
import { useTheme } from "@/design/theme/useTheme";

/** Keeps the system's own signs readable over the app. */
export const ThemedStatusBar = () => (
  <StatusBar barStyle={`${statusBarStyle(useTheme())}-content`} />
);
