import { StyleSheet, View } from "react-native";
import { Circle, Path, Svg } from "react-native-svg";
import { useShellSpec, useTheme } from "@/design";
import { sparkPath } from "./sparkPath";

/** Room for the dot at the line's end, also where the line lies at the bottom. */
const MARGIN = 3;
const BELOW = 1;

/** A small line of weekly counts, as wide as its card. */
export function Spark({ data }: { data: readonly number[] }) {
  const { color } = useTheme();
  const { spark: height, sparkW: width } = useShellSpec().card;
  const { d, end } = sparkPath(data, width, height);
  return (
    <View aria-hidden style={styles.drawing}>
      <Svg
        width="100%"
        height={height + BELOW}
        viewBox={`${-MARGIN} 0 ${width + 2 * MARGIN} ${height + BELOW}`}
        preserveAspectRatio="none"
      >
        <Path
          d={d}
          fill="none"
          stroke={color.textTertiary}
          strokeWidth={1.5}
          vectorEffect="non-scaling-stroke"
          strokeLinecap="round"
          opacity={0.6}
        />
        <Circle cx={end.x} cy={end.y} r={2.6} fill={color.accentText} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ drawing: { marginBottom: -BELOW } });
