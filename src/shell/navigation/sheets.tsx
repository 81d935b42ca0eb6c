import { type ReactNode, useEffect, useRef, useState } from "react";
import {
  Platform,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { sheetBg } from "@/common/views/useSheetBg";
import { pick, ScreenRootContext, side } from "@/design";
import { BackButton } from "./BackButton";
import { FREE_ABOVE, UPPER_EDGE } from "./sheetRests";
import type { LayoutProps, Sheets } from "./sheetsPort";

/** Phones have sheets of their own, which draw the panel by the options. */
export const sheets: Sheets = {
  present(options, theme) {
    if (!sheets.isSheet(options)) return options;
    return {
      contentStyle: { backgroundColor: sheetBg(theme) },
      sheetCornerRadius: side(pick(theme.spec.sheet, "large").root.radius, 0),
      ...options,
    };
  },
  // An iPhone shows it as one more modal, and gives the header of a modal no way back. It fills the window:
  // any other can be dragged away, also by scrolling a chat to its end.
  aboveModal:
    Platform.OS === "ios"
      ? { presentation: "fullScreenModal", headerLeft: () => <BackButton /> }
      : {},
  isSheet: (options) => options.presentation === "formSheet",
  layout(props) {
    if (sheets.isSheet(props.options)) return <SheetContent {...props} />;
    if (Platform.OS !== "ios") return props.children;
    return <Whole style={styles.page}>{props.children}</Whole>;
  },
};

type WholeProps = { style: ViewStyle; children: ReactNode };

/** Fills a screen, and lets an iPhone's views ask by it where they stand in the window. */
function Whole({ style, children }: WholeProps) {
  const view = useRef<View>(null);
  return (
    <View ref={view} collapsable={false} style={style}>
      <ScreenRootContext value={Platform.OS === "ios" ? view : null}>{children}</ScreenRootContext>
    </View>
  );
}

/**
 * The one view that a phone finds in a sheet. It may not be flattened away: iOS stretches a scroll view
 * that it finds there instead over the whole sheet, title and buttons included.
 */
function SheetContent({ options, navigation, children }: LayoutProps) {
  const detents = options.sheetAllowedDetents;
  const [detent, setDetent] = useState(0);
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  useEffect(
    () =>
      navigation.addListener("sheetDetentChange", ({ data: { index } }) => {
        // It is -1 once the sheet was dragged away.
        if (index >= 0) setDetent(index);
      }),
    [navigation],
  );

  const style =
    detents === "fitToContents"
      ? {
          maxHeight: height - top - FREE_ABOVE,
          // An iPhone makes such a sheet higher than its content by the safe area, which that leaves free itself
          // (react-native-screens' issue 2697).
          marginBottom: Platform.OS === "ios" ? -bottom : 0,
        }
      : { height: shareInSight(detents, detent) };
  return (
    <Whole style={style}>
      {Platform.OS === "android" && options.movesByHeader ? <UnseenList /> : null}
      {children}
    </Whole>
  );
}

/**
 * Stands for all the lists that come and go in a sheet. Android's sheets look for their first list when they
 * are laid out, and React Native's views don't ask for that again. A finger on any other list drags the sheet
 * instead of scrolling back up. This one may not be hidden by `display`, or it isn't found.
 */
const UnseenList = () => (
  <ScrollView
    nestedScrollEnabled
    scrollEnabled={false}
    pointerEvents="none"
    importantForAccessibility="no-hide-descendants"
    style={styles.unseen}
  />
);

/** Android leaves a sheet at its greatest height and pushes it down, with its lower end out of sight. */
function shareInSight(detents: unknown, current: number): `${number}%` {
  if (Platform.OS !== "android" || !Array.isArray(detents)) return "100%";
  return `${(100 * detents[current]) / detents.at(-1)}%`;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  unseen: { position: "absolute", inset: 0, top: UPPER_EDGE },
});
