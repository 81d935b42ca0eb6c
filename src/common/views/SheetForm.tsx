import type { ReactNode, Ref } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useMetrics, useSheetKeyboardInset, useTheme } from "@/design";
import { SheetPage, type SheetPageProps } from "./SheetPage";
import { useListBottom } from "./useListBottom";

type SheetFormProps = SheetPageProps & {
  /** Between two parts of the form, in steps of the theme. */
  gap: number;
  scrollRef?: Ref<ScrollView>;
  /** Stays below the form while that scrolls, such as its buttons. */
  foot?: ReactNode;
};

/** A sheet with a form, all of which can be reached while the keyboard is open. */
export function SheetForm({ gap, scrollRef, foot, children, ...page }: SheetFormProps) {
  const { space } = useTheme();
  const { pageX } = useMetrics();
  const bottom = useListBottom(space(3));
  // The keyboard may cover what the foot leaves free below itself.
  const { ref, inset, onLayout } = useSheetKeyboardInset(foot ? bottom : 0);
  return (
    <SheetPage {...page}>
      <View
        ref={ref}
        collapsable={false}
        onLayout={onLayout}
        style={[styles.fill, { paddingBottom: inset }]}
      >
        <ScrollView
          ref={scrollRef}
          nestedScrollEnabled
          keyboardShouldPersistTaps="handled"
          style={styles.scroll}
          contentContainerStyle={{
            gap: space(gap),
            paddingTop: space(1),
            paddingHorizontal: pageX,
            paddingBottom: space(4) + (foot ? 0 : bottom),
          }}
        >
          {children}
        </ScrollView>
        {foot}
      </View>
    </SheetPage>
  );
}

const styles = StyleSheet.create({
  fill: { flexGrow: 1, flexShrink: 1, minHeight: 0 },
  scroll: { flexGrow: 1, flexShrink: 1 },
});
