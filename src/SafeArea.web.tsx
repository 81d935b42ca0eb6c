import type { PropsWithChildren } from "react";
import {
  initialWindowMetrics,
  SafeAreaInsetsContext,
  SafeAreaProvider,
  useSafeAreaInsets,
} from "react-native-safe-area-context";
import { useKeyboardShown } from "@/design";

/** What a phone's bar takes at the lower edge. All screens are laid out with it. */
const SYSTEM_BAR = 24;

export const SafeArea = ({ children }: PropsWithChildren) => (
  <SafeAreaProvider initialMetrics={initialWindowMetrics}>
    <WithSystemBar>{children}</WithSystemBar>
  </SafeAreaProvider>
);

/** A browser has no such bar, and would leave what floats too near to the edge. */
function WithSystemBar({ children }: PropsWithChildren) {
  const insets = useSafeAreaInsets();
  const keyboardShown = useKeyboardShown();
  const bottom = keyboardShown ? insets.bottom : Math.max(insets.bottom, SYSTEM_BAR);
  return <SafeAreaInsetsContext value={{ ...insets, bottom }}>{children}</SafeAreaInsetsContext>;
}
