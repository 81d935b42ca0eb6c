import { StyleSheet, View } from "react-native";
import { type Family, ownColors, themeFor, useTheme } from "@/design";

/** A colour family by its two accents, that of the light mode first. */
export function PaletteSwatch({ family, size = 28 }: { family: Family; size?: number }) {
  const { skin, color } = useTheme();
  const accent = (mode: "light" | "dark") => themeFor(skin, family, mode).color.accent;
  return (
    <View
      style={[
        styles.swatch,
        ownColors,
        { width: size, height: size, borderRadius: size / 2, borderColor: color.separator },
      ]}
    >
      <View style={[styles.half, { backgroundColor: accent("light") }]} />
      <View style={[styles.half, { backgroundColor: accent("dark") }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  swatch: { flexDirection: "row", borderWidth: 1, overflow: "hidden" },
  half: { flex: 1 },
});
