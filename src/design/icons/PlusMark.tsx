import { StyleSheet, type TextStyle, View } from "react-native";
import { mix } from "../theme/colorMath";
import { useTheme } from "../theme/useTheme";
import { Icon } from "./Icon";
import type { IconName } from "./iconSets";
import { SvgIcon } from "./SvgIcon";

export const PLUS_COLORS = { markEdge: "#ffffff40" };

/** The text styles of the plan's banner; the screen adds the colour. */
export const PLUS_TEXT = {
  bannerTitle: { fontSize: 17, fontWeight: "700" },
  bannerSub: { fontSize: 13.5 },
} as const satisfies Record<string, TextStyle>;

type PlusMarkProps = {
  size?: number;
  /** What it bears in place of the plan's own glyph. */
  icon?: IconName;
};

/** The mark of the paid plan. */
export function PlusMark({ size = 40, icon = "client-plus" }: PlusMarkProps) {
  const { color } = useTheme();
  const borderRadius = Math.round(size * 0.3);
  return (
    <View style={[styles.tile, { width: size, height: size, borderRadius }]}>
      <View style={StyleSheet.absoluteFill}>
        <SvgIcon xml={gradientTile(color.accent)} size={size} color={color.accent} />
      </View>
      <View style={[StyleSheet.absoluteFill, styles.edge, { borderRadius }]} />
      <Icon name={icon} size={Math.round(size * 0.64)} color={color.onAccent} />
    </View>
  );
}

/** `SvgIcon` keeps the ids of its drawings apart. */
const gradientTile = (accent: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"><defs><linearGradient id="fill" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="${mix(accent, "#ffffff", 0.72)}"/><stop offset=".52" stop-color="${accent}"/><stop offset="1" stop-color="${mix(accent, "#000000", 0.74)}"/></linearGradient></defs><rect width="1" height="1" fill="url(#fill)"/></svg>`;

const styles = StyleSheet.create({
  tile: { alignItems: "center", justifyContent: "center", overflow: "hidden" },
  edge: { borderWidth: 0.5, borderColor: PLUS_COLORS.markEdge, pointerEvents: "none" },
});
