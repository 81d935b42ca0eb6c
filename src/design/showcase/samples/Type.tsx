/*
 * Prints each text role of the current theme in its own style, with its size and weight beside it.
 * Rows come from the theme object, so a new role appears without an edit here.
 */
import { StyleSheet, Text, View } from "react-native";
import { useTheme } from "../../theme/useTheme";
import { Padded } from "./sampleLayout";

export function Type() {
  // A role of size 16 and weight 500 reads "16/500".
  const { type, color, fonts } = useTheme();
  return (
    <Padded gap={10}>
      {Object.entries(type).map(([name, style]) => (
        <View key={name} style={styles.row}>
          <Text numberOfLines={1} style={[style, styles.name]}>
            {name}
          </Text>
          <Text style={[styles.figures, { color: color.textTertiary, fontFamily: fonts.mono }]}>
            {`${style.fontSize}/${style.fontWeight}`}
          </Text>
        </View>
      ))}
    </Padded>
  );
}

/**
 * Baseline alignment seats the small figures on the sample's text line; the name shrinks and is
 * cut to one line first.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "baseline", justifyContent: "space-between", gap: 8 },
  name: { flexShrink: 1 },
  figures: { fontSize: 11 },
});
