/*
 * Draws an icon centred on a coloured ground, round or as a tile with rounded corners. The tone
 * picks both colours from the theme; measures not given are derived from the size, which itself
 * falls back to the icon width of the "list-row" spec.
 */
import { StyleSheet, View } from "react-native";
import { Icon } from "../../icons/Icon";
import type { IconName } from "../../icons/iconSets";
import { pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";

export type BadgeTone = "accent" | "success" | "warning" | "danger" | "neutral" | "subtle";

export type IconBadgeProps = {
  icon: IconName;
  tone?: BadgeTone;
  size?: number;
  shape?: "circle" | "tile";
  /**
   * Counts only for a badge that isn't round.
   */
  radius?: number;
  iconSize?: number;
  /** Round in the android skin, whatever the shape. */
  androidCircle?: boolean;
};

/** Badges that several pages draw alike. */
export const BADGE_TILES = {
  /** A project that a session can move into. */
  moveProject: { shape: "tile", size: 34, radius: 10, iconSize: 18, tone: "accent" },
  /** A row of a floating picker. */
  projectMenu: {
    shape: "tile",
    size: 30,
    radius: 9,
    iconSize: 17,
    tone: "subtle",
    androidCircle: true,
  },
  /** A way to begin a project. */
  newProject: { shape: "tile", size: 40, radius: 12, iconSize: 20, tone: "neutral" },
} as const satisfies Record<string, Omit<IconBadgeProps, "icon">>;

/** A glyph on a tinted background. */
export function IconBadge({ icon, tone = "neutral", shape = "circle", ...props }: IconBadgeProps) {
  const { color, skin } = useTheme();
  const row = pick(useSpec("list-row"));
  const size = props.size ?? row.parts.icon?.w ?? 22;
  const round = shape === "circle" || (props.androidCircle && skin === "android");
  // The `Record` type demands a pair for each `BadgeTone`, so a new tone won't compile until it
  // has its colours here.
  const tones: Record<BadgeTone, [ground: string, glyph: string]> = {
    accent: [color.accentSubtle, color.accentText],
    success: [color.successBg, color.successText],
    warning: [color.warningBg, color.warningText],
    danger: [color.dangerBg, color.dangerText],
    neutral: [color.fill, color.textSecondary],
    subtle: [color.fillSubtle, color.textSecondary],
  };
  const [ground, glyph] = tones[tone];
  // A tile of 40 without `radius` and `iconSize` gets corners of 12 and a glyph of 20; a circle of
  // 22 gets 11 and round(12.76) = 13. The glyph goes by `shape`, so a tile made round by
  // `androidCircle` keeps the tile's ratio of 0.5.
  return (
    <View
      style={[
        styles.badge,
        {
          width: size,
          height: size,
          borderRadius: round ? size / 2 : (props.radius ?? Math.round(size * 0.3)),
          backgroundColor: ground,
        },
      ]}
    >
      <Icon
        name={icon}
        size={props.iconSize ?? Math.round(size * (shape === "tile" ? 0.5 : 0.58))}
        color={glyph}
      />
    </View>
  );
}

const styles = StyleSheet.create({ badge: { alignItems: "center", justifyContent: "center" } });
