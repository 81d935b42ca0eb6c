import { StyleSheet, Text, View } from "react-native";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";

const WIDTH = 220;
const EDGE = 16;
const ARROW = 6;
const GAP = 10;

/** Where the tip begins, counted from the ring's left edge: a little to its left, but never outside the window. */
export const tipOffset = (ringX: number, windowWidth: number): number =>
  Math.min(-EDGE, windowWidth - EDGE - WIDTH - ringX);

export type ContextTipProps = {
  /** Its left edge, and the height of the ring that it stands above. */
  left: number;
  above: number;
  figures: string;
};

export function ContextTip({ left, above, figures }: ContextTipProps) {
  const { color, shadow } = useTheme();
  const { t } = useT();
  const boxShadow = shadow.m3High ?? shadow.overlay;
  return (
    <View
      style={[styles.tip, { left, bottom: above + GAP, backgroundColor: color.tooltip, boxShadow }]}
    >
      <Text style={[styles.title, { color: color.onTooltip }]}>{t("Context window")}</Text>
      <Text style={[styles.figures, { color: color.onTooltip }]}>{figures}</Text>
      <View
        style={[styles.arrow, { left: above / 2 - ARROW - left, borderTopColor: color.tooltip }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  tip: {
    position: "absolute",
    width: WIDTH,
    paddingVertical: 6,
    paddingHorizontal: 12,
    borderRadius: 8,
    pointerEvents: "none",
  },
  title: { fontSize: 12, lineHeight: 18, fontWeight: "600" },
  figures: { fontSize: 12, lineHeight: 18, fontVariant: ["tabular-nums"] },
  arrow: {
    position: "absolute",
    bottom: -ARROW,
    borderTopWidth: ARROW,
    borderLeftWidth: ARROW,
    borderRightWidth: ARROW,
    borderLeftColor: "transparent",
    borderRightColor: "transparent",
  },
});
