import { type ReactNode, useCallback, useRef } from "react";
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  ScrollView,
  type ScrollViewProps,
  StyleSheet,
  View,
} from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { KeyboardAvoidingPage } from "../../keyboard/KeyboardAvoidingPage";
import { useTheme } from "../../theme/useTheme";
import { useHeaderInset } from "./useHeaderInset";
import { ScrollToContext } from "./useScrolledTo";

export type ScreenBodyProps = Pick<ScrollViewProps, "refreshControl" | "keyboardDismissMode"> & {
  /** 0 for a page without any control, which the keyboard would else not scroll in every browser. */
  tabIndex?: 0;
  children?: ReactNode;
  /** A page that doesn't scroll leaves all its space to its children. */
  scroll?: boolean;
  /** Holds groups of rows, which bring their own margins; "plain" ones lie on the page's own ground. */
  grouped?: boolean | "plain";
  /** Called, maybe several times, when less than a windowful is left to scroll: time to draw more. */
  onNearEnd?: () => void;
};

/** As good as none. */
const NO_INSET = { bottom: 0.01 };

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** The root of a page. */
export function Screen(props: ScreenBodyProps) {
  const { children, scroll = true, grouped = false, onNearEnd, ...scrolling } = props;
  const { color, space } = useTheme();
  const headerInset = useHeaderInset();
  const { bottom } = useSafeAreaInsets();
  const scroller = useRef<ScrollView>(null);
  const top = useRef<View>(null);
  const edge = space(4);
  const scrollTo = useCallback(
    (view: View) => {
      top.current?.measureInWindow((_left, start) => {
        view.measureInWindow((_x, y) => {
          scroller.current?.scrollTo({ y: y - start - headerInset - edge });
        });
      });
    },
    [headerInset, edge],
  );
  const style = [styles.page, { backgroundColor: grouped === true ? color.sidebar : color.canvas }];
  if (!scroll) return <View style={[style, { paddingTop: headerInset }]}>{children}</View>;
  const scrolled = ({ nativeEvent }: ScrollEvent) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    if (contentSize.height - contentOffset.y < 2 * layoutMeasurement.height) onNearEnd?.();
  };
  const page = (
    <ScrollView
      {...scrolling}
      ref={scroller}
      style={style}
      contentInsetAdjustmentBehavior="automatic"
      // An iPhone scrolls the field that is written in back into sight.
      automaticallyAdjustKeyboardInsets
      // When the page has closed, React Native takes its scroll view for another list, with the room for a keyboard
      // that has opened since. It sets the inset anew only if the list has another than this (its issue 57755).
      contentInset={NO_INSET}
      keyboardShouldPersistTaps="handled"
      onScroll={onNearEnd && scrolled}
      scrollEventThrottle={16}
      contentContainerStyle={[
        styles.content,
        !grouped && { padding: edge, gap: edge },
        // The last row must be able to scroll clear of the system's navigation bar.
        { paddingBottom: Math.max(grouped ? space(10) : edge, bottom + edge) },
      ]}
    >
      <View ref={top} collapsable={false} style={styles.top} />
      <ScrollToContext value={scrollTo}>{children}</ScrollToContext>
    </ScrollView>
  );
  // Android does so once the page ends where the keyboard begins.
  return Platform.OS === "android" ? (
    <KeyboardAvoidingPage style={style}>{page}</KeyboardAvoidingPage>
  ) : (
    page
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // So that a short page can hold something at its foot.
  content: { flexGrow: 1 },
  top: { position: "absolute", top: 0 },
});
