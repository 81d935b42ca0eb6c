import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useLargeLetters } from "../../theme/largeLetters";

type SplitLineProps = {
  /** A title or label. It gets all the room that the end leaves. */
  start: ReactNode;
  /** The end: a value, marks, controls. */
  children?: ReactNode;
  /** The end follows right after the beginning, not at the far end of the row. */
  near?: boolean;
};

/**
 * The beginning and the end of what a row says. Under large letters the end goes below the beginning,
 * unless there is room for both. Icons and arrows that belong to the row as a whole stand beside it.
 */
export function SplitLine({ start, children, near }: SplitLineProps) {
  const large = useLargeLetters();
  const beginning = (
    <View style={[styles.start, near && styles.near, large && styles.whole]}>{start}</View>
  );
  if (large) {
    return (
      <View style={styles.line}>
        {beginning}
        {children}
      </View>
    );
  }
  return (
    <>
      {beginning}
      {children}
    </>
  );
}

/**
 * Browsers let every text shrink. What should stay whole must do so far less than what is cut, or it loses
 * a fraction of a pixel, and with that its last letters.
 */
const EAGERLY = 100_000;

/** For an end that is cut before the beginning is. */
export const GIVES_WAY = { flexShrink: EAGERLY ** 2, minWidth: 0 } as const;

const styles = StyleSheet.create({
  line: {
    flexGrow: 1,
    flexShrink: 1,
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    columnGap: 12,
    rowGap: 4,
  },
  start: { flexGrow: 1, flexShrink: EAGERLY, minWidth: 0, gap: 2 },
  near: { flexGrow: 0 },
  // If only one view of a row can grow and shrink, phones lay the row out as if it were 0 wide: the end would
  // always fit beside it, and never get a line of its own.
  whole: { flexShrink: 0, maxWidth: "100%" },
});
