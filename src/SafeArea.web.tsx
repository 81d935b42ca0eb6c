import type { PropsWithChildren } from "react";
import { useWindowDimensions } from "react-native";
import {
  initialWindowMetrics,
  SafeAreaInsetsContext,
  SafeAreaProvider,
  useSafeAreaInsets,
} from "react-native-safe-area-context";
import { useKeyboardShown } from "@/design";

/** What a phone's bar takes at the lower edge. All screens are laid out with it. */
const SYSTEM_BAR = 24;
/** No phone is this low. A window is at a great zoom, and then needs its last line for the text. */
const LOW = 400;

export const SafeArea = ({ children }: PropsWithChildren) => (
  <SafeAreaProvider initialMetrics={initialWindowMetrics}>
    <WithSystemBar>{children}</WithSystemBar>
  </SafeAreaProvider>
);

/** A browser has no such bar, and would leave what floats too near to the edge. */
function WithSystemBar({ children }: PropsWithChildren) {
  const insets = useSafeAreaInsets();
  const keyboardShown = useKeyboardShown();
  const { height } = useWindowDimensions();
  const hasBar = !keyboardShown && height >= LOW;
  const bottom = hasBar ? Math.max(insets.bottom, SYSTEM_BAR) : insets.bottom;
  return <SafeAreaInsetsContext value={{ ...insets, bottom }}>{children}</SafeAreaInsetsContext>;
}
