import { type ReactNode, useState } from "react";
import {
  KeyboardAvoidingView,
  type LayoutChangeEvent,
  Platform,
  type StyleProp,
  useWindowDimensions,
  View,
  type ViewStyle,
} from "react-native";
import { pageKeyboardOffset, pageKeyboardStrategy } from "./pageKeyboard";
import { useSheetKeyboardInset } from "./useSheetKeyboardInset";

export type KeyboardAvoidingPageProps = {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
  /** How far below the window's top the page begins; iPhones need to be told. */
  iosOffset?: number | "measure";
  /** Counts until the page is measured. */
  fallbackOffset?: number;
  onLayout?: (event: LayoutChangeEvent) => void;
};

/** A page whose lower end stays above the keyboard. */
export const KeyboardAvoidingPage = (props: KeyboardAvoidingPageProps) =>
  pageKeyboardStrategy(Platform.OS) === "measure" ? (
    <MeasuredPage {...props} />
  ) : (
    <AvoidingViewPage {...props} />
  );

function AvoidingViewPage(props: KeyboardAvoidingPageProps) {
  const { style, children, iosOffset = 0, fallbackOffset = 0, onLayout } = props;
  const windowHeight = useWindowDimensions().height;
  const [pageHeight, setPageHeight] = useState(0);
  const offset =
    iosOffset === "measure"
      ? pageKeyboardOffset(windowHeight, pageHeight, fallbackOffset)
      : iosOffset;
  return (
    <KeyboardAvoidingView
      behavior="padding"
      keyboardVerticalOffset={offset}
      onLayout={(event) => {
        setPageHeight(event.nativeEvent.layout.height);
        onLayout?.(event);
      }}
      style={style}
    >
      {children}
    </KeyboardAvoidingView>
  );
}

function MeasuredPage({ style, children, ...props }: KeyboardAvoidingPageProps) {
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
