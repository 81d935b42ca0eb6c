import { useState } from "react";
import { StyleSheet, View, type ViewProps } from "react-native";
import { Line, Path, Svg } from "react-native-svg";
import { useTheme } from "../../theme/useTheme";
import { browserStyle } from "../browserStyle";
import { barAt, barCells, barColumns, barPath, CHART_HEIGHT, DOT, gridPath } from "./dotGrid";
import { useTouchPick } from "./useTouchPick";

export type DotBarsProps = {
  values: readonly number[];
  /** The last bar that may have data; those after it can't be picked. */
  nowIdx?: number;
  /** The caller holds the picked bar. */
  pick: number | null;
  onPick: (index: number | null) => void;
  /** Its name and value, and the ways to pick a bar without a finger or mouse. */
  access: ViewProps;
};

/**
 * Bars of small squares. Touching the chart picks a bar; a tap on the picked one clears the pick.
 */
export function DotBars(props: DotBarsProps) {
  const { values, pick, onPick, access } = props;
  const nowIdx = props.nowIdx ?? values.length - 1;
  const { color } = useTheme();
  const [width, setWidth] = useState(0);
  const touches = useTouchPick({
    picked: pick,
    onPick,
    partAt: (x) => barAt(x, width, values.length, nowIdx),
  });

  const { columns, x } = barColumns(width, values.length);
  return (
    <View
      {...access}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      {...touches}
      onMoveShouldSetResponder={() => true}
      style={[styles.chart, { outlineColor: color.accentText }]}
    >
      {width > 0 ? (
        <View style={styles.drawing}>
          <Svg width={width} height={CHART_HEIGHT + 1}>
            <Path
              d={gridPath(width)}
              stroke={color.hairline}
              strokeWidth={2}
              strokeLinecap="round"
              strokeDasharray={[0.01, DOT.pitch - 0.01]}
            />
            <Line
              x1={0}
              x2={width}
              y1={CHART_HEIGHT + 0.5}
              y2={CHART_HEIGHT + 0.5}
              stroke={color.hairline}
            />
            {barCells(values, nowIdx).map((cells, i) =>
              cells ? (
                <Path
                  // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place
                  key={i}
                  d={barPath(x(i), columns, cells)}
                  fill={i === pick ? color.accent : color.textSecondary}
                  opacity={pick === null || i === pick ? 1 : 0.32}
                />
              ) : null,
            )}
          </Svg>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  chart: {
    height: CHART_HEIGHT + 1,
    marginTop: 14,
    // In the browser the page would else scroll under the finger.
    ...browserStyle({ touchAction: "none" }),
  },
  // Touches are counted from the chart's edge, not from that of a bar.
  drawing: { pointerEvents: "none" },
});
