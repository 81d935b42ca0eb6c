import type { ReactElement } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import type { TimelineScrollViewProps } from "./timelineScrollViewProps";

/**
 * A phone keeps the place of a list by itself: it is told from which of its views on it may choose one, and
 * scrolls as far as that moves. While the list follows its end, that is a view that never moves. Told of
 * none, an iPhone would remember the last row, and later jump as far as that has moved meanwhile.
 */
export function TimelineScrollView({
  held,
  maintainVisibleContentPosition: kept,
  children,
  ...props
}: TimelineScrollViewProps) {
  // The list gives each its key.
  const rows = (children ?? []) as readonly ReactElement[];
  const row = rows.findIndex(({ key }) => key === held?.key);
  // The view that never moves stands before the rows. A row's upper end is the lower one of the row above, and
  // above the oldest row stands the list's footer.
  const first = kept && 1 + (row < 0 ? kept.minIndexForVisible : held?.byTop ? row + 1 : row);
  return (
    <ScrollView
      {...props}
      maintainVisibleContentPosition={{ minIndexForVisible: first || 0 }}
      // Android would bring whatever gets the focus into sight, as if the list weren't upside down.
      scrollsChildToFocus={false}
      // Its top is the newest end, where a tap on an iPhone's status bar would lead.
      scrollsToTop={false}
    >
      <View style={styles.still} />
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  // As high as all rows, so that some of it is always in sight.
  still: { position: "absolute", top: 0, bottom: 0 },
});
