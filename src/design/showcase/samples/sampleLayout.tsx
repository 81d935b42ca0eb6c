/*
 * Holds the no-op handler and the two layout wrappers that samples share.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";

/** What the pressable samples do. */
export const nothing = () => {};

type Props = { children: ReactNode };

/**
 * The gap is set inline because callers vary it, as with 14 in Controls; the padding stays at 16.
 */
export const Padded = ({ children, gap = 12 }: Props & { gap?: number }) => (
  <View style={[styles.padded, { gap }]}>{children}</View>
);

export const RowWrap = ({ children }: Props) => <View style={styles.wrap}>{children}</View>;

/**
 * The gap of 10 also separates wrapped lines.
 */
const styles = StyleSheet.create({
  padded: { padding: 16 },
  wrap: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 10 },
});
