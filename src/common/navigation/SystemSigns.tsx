import { NavigationBar } from "expo-navigation-bar";
import { useLayoutEffect } from "react";
import { Platform, StatusBar } from "react-native";
import { statusBarStyle, useTheme } from "@/design";
import { useNavigation } from "./useNavigation";

/**
 * An iPhone takes the look of time and battery from the options of the screen in front. `StatusBar` sets
 * it through UIApplication, which apps built with Xcode 27 have no say in any more.
 */
export const SCREEN_HAS_SIGNS = Platform.OS === "ios";

/** Android's time and battery, and its buttons below. What is mounted last decides. */
export const WindowSigns = ({ signs }: { signs: "light" | "dark" }) =>
  SCREEN_HAS_SIGNS ? null : (
    <>
      <StatusBar barStyle={`${signs}-content`} />
      <NavigationBar style={signs} />
    </>
  );

/** How a phone draws its signs around this screen: as the theme asks, or light. */
export function SystemSigns({ light }: { light: boolean }) {
  const own = statusBarStyle(useTheme());
  const signs = light ? "light" : own;
  const navigation = useNavigation();
  useLayoutEffect(() => {
    if (SCREEN_HAS_SIGNS) navigation.setOptions({ statusBarStyle: signs });
  }, [signs, navigation]);
  return <WindowSigns signs={signs} />;
}
