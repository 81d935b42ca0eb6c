import type { ReactNode } from "react";
import { type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from "react-native";
import { useSheetKeyboardInset } from "./useSheetKeyboardInset";

export type KeyboardAvoidingPageProps = {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
  onLayout?: (event: LayoutChangeEvent) => void;
};

/** A page whose lower end stays above the keyboard. */
export function KeyboardAvoidingPage({ style, children, ...props }: KeyboardAvoidingPageProps) {
  const { ref, inset, onLayout } = useSheetKeyboardInset();
  return (
    <View
      ref={ref}
      collapsable={false}
      onLayout={(event) => {
        onLayout();
        props.onLayout?.(event);
      }}
      style={[style, { paddingBottom: inset }]}
    >
      {children}
    </View>
  );
}
