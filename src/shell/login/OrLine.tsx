/*
 * Draws a label between two hairlines, with sizes from the shell's spec and colours from the
 * theme.
 */
import { StyleSheet, Text, View } from "react-native";
import { useShellSpec, useTheme } from "@/design";

/** Between two ways to do the same. */
export function OrLine({ label }: { label: string }) {
  const { color } = useTheme();
  const { or } = useShellSpec().login;
  // One element, rendered on both sides. The two share equally what the label leaves: in a row of
  // 300 with gaps of 12 and a label of 40, each is 118 wide.
  const rule = <View style={[styles.rule, { backgroundColor: color.borderStrong }]} />;
  return (
    <View style={[styles.row, { gap: or.gap, marginTop: or.top, marginBottom: or.bottom }]}>
      {rule}
      <Text
        numberOfLines={1}
        style={{ fontSize: or.size, letterSpacing: or.ls, color: color.textTertiary }}
      >
        {label}
      </Text>
      {rule}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  rule: { flex: 1, height: StyleSheet.hairlineWidth },
});
