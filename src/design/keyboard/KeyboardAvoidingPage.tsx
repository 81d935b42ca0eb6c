import type { ReactNode } from "react";
import { type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from "react-native";
import { useSheetKeyboardInset } from "./useSheetKeyboardInset";

export type KeyboardAvoidingPageProps = {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
  onLayout?: (event: LayoutChangeEvent) => void;
};

/** A page whose lower end stays above the keyboard. */
export function KeyboardAvoidingPage({ style, children, onLayout }: KeyboardAvoidingPageProps) {
  const keyboard = useSheetKeyboardInset();
  return (
    <View
      ref={keyboard.ref}
      collapsable={false}
      onLayout={(event) => {
        keyboard.onLayout();
        onLayout?.(event);
      }}
      style={[style, { paddingBottom: keyboard.inset }]}
    >
      {children}
    </View>
  );
}
