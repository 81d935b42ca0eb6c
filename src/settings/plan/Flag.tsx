/*
 * Draws a small tile with a country's flag, or the letters of its code when FLAG_DRAWINGS has no
 * entry for it. The code is upper-cased before the lookup, and drawShape turns the shapes found
 * into SVG circles and rectangles on a canvas of 30 by 20. The tile is hidden from screen readers,
 * so the name beside it has to carry the meaning.
 */
import { StyleSheet, Text, View } from "react-native";
import { Circle, Rect, Svg } from "react-native-svg";
import { useTheme } from "@/design";
import { FLAG_DRAWINGS, type FlagShape } from "./flagDrawings";

type FlagProps = {
  /** Its code of two letters. */
  country: string | undefined;
  /** How wide it is. */
  size?: number;
};

/** Marks the region whose name stands beside it. A country without a drawing shows its letters. */
export function Flag({ country = "", size = 22 }: FlagProps) {
  const { color } = useTheme();
  const code = country.toUpperCase();
  // Two thirds of the width, in whole units: 22 gives 14.67, so 15. The drawing is stretched to
  // the tile, so the rounding leaves no gap at an edge.
  const height = Math.round((size * 2) / 3);
  const drawing = FLAG_DRAWINGS.get(code);
  return (
    <View
      aria-hidden
      style={[
        styles.tile,
        { width: size, height, borderColor: color.separator, backgroundColor: color.fill },
      ]}
    >
      {drawing ? (
        <Svg width={size} height={height} viewBox="0 0 30 20" preserveAspectRatio="none">
          {drawing.map(drawShape)}
        </Svg>
      ) : (
        <Text
          style={[
            styles.letters,
            { color: color.textSecondary, fontSize: Math.round(height * 0.6), lineHeight: height },
          ]}
        >
          {code.slice(0, 2)}
        </Text>
      )}
    </View>
  );
}

/**
 * Having an r tells a circle from a rectangle. Later shapes are painted over earlier ones, so
 * their order in the table matters.
 */
const drawShape = (shape: FlagShape, index: number) =>
  "r" in shape ? (
    <Circle key={index} cx={shape.x} cy={shape.y} r={shape.r} fill={shape.fill} />
  ) : (
    <Rect key={index} x={shape.x} y={shape.y} width={shape.w} height={shape.h} fill={shape.fill} />
  );

const styles = StyleSheet.create({
  tile: {
    alignItems: "center",
    justifyContent: "center",
    overflow: "hidden",
    borderRadius: 3,
    borderWidth: 0.5,
  },
  letters: { fontWeight: "600" },
});
