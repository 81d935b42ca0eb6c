import type { ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { useSheetKeyboardInset } from "./useSheetKeyboardInset";

type KeyboardAvoidingPageProps = { style?: StyleProp<ViewStyle>; children: ReactNode };

/**
 * A page whose lower end stays above the keyboard. React Native's `KeyboardAvoidingView` takes an iPhone's
 * report of a keyboard without height for one that covers the whole page.
 */
export function KeyboardAvoidingPage({ style, children }: KeyboardAvoidingPageProps) {
  const { ref, inset, onLayout } = useSheetKeyboardInset();
  return (
    <View
      ref={ref}
      collapsable={false}
      onLayout={onLayout}
      style={[style, { paddingBottom: inset }]}
    >
      {children}
    </View>
  );
}
