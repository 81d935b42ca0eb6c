/*
 * Draws a labelled swatch for a chosen set of the theme's colours. The names are looked up in the
 * current theme, so the tiles and the values printed below them change with it. The glass and M3
 * roles join in only when the theme has them.
 */
import { StyleSheet, Text, View } from "react-native";
import type { ColorToken } from "../../theme/colors";
import type { GlassRole, M3Role } from "../../theme/roles";
import { useTheme } from "../../theme/useTheme";
import { Padded, RowWrap } from "./sampleLayout";

/**
 * A selection in display order. The type lets only existing tokens in, but a new one has to be
 * added by hand.
 */
const TOKENS: readonly ColorToken[] = [
  "canvas",
  "sidebar",
  "surface",
  "fill",
  "fillStrong",
  "separator",
  "textPrimary",
  "textSecondary",
  "textTertiary",
  "accent",
  "accentText",
  "accentSubtle",
  "successDot",
  "warningDot",
  "dangerText",
  "plusBlue",
];
/**
 * Shown with a prefix, so "on" reads "glass.on" and can't be taken for a plain token.
 */
const GLASS: readonly GlassRole[] = ["glass", "glassSurface", "segmentTrack", "on"];
const M3: readonly M3Role[] = ["low", "container", "high", "secondary"];

export function Colors() {
  // `glass` and `m3` may be absent, so both are checked before a role is read from them.
  const { color, glass, m3 } = useTheme();
  return (
    <Padded>
      <RowWrap>
        {TOKENS.map((name) => (
          <Swatch key={name} name={name} value={color[name]} />
        ))}
        {glass &&
          GLASS.map((role) => <Swatch key={role} name={`glass.${role}`} value={glass[role]} />)}
        {m3 && M3.map((role) => <Swatch key={role} name={`m3.${role}`} value={m3[role]} />)}
      </RowWrap>
    </Padded>
  );
}

/**
 * The thin border keeps a tile visible when its colour equals the background, as "canvas" does on
 * a canvas section. The value is printed as the theme holds it, and cut off if it is longer than
 * the swatch.
 */
function Swatch({ name, value }: { name: string; value: string }) {
  const { color, fonts } = useTheme();
  return (
    <View style={styles.swatch}>
      <View style={[styles.tile, { backgroundColor: value, borderColor: color.separator }]} />
      <Text numberOfLines={1} style={[styles.name, { color: color.textSecondary }]}>
        {name}
      </Text>
      <Text
        numberOfLines={1}
        style={[styles.value, { color: color.textTertiary, fontFamily: fonts.mono }]}
      >
        {value}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  swatch: { width: 82, gap: 5 },
  tile: { height: 40, borderRadius: 10, borderWidth: 0.5 },
  name: { fontSize: 11 },
  value: { fontSize: 10 },
});
