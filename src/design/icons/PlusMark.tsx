import { useId } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Defs, LinearGradient, Rect, Stop } from "react-native-svg";
import { mix } from "../theme/colorMath";
import { useTheme } from "../theme/useTheme";
import { Icon } from "./Icon";
import { PLUS_COLORS } from "./plusStyles";

/** The mark of the paid plan. */
export function PlusMark({ size = 40 }: { size?: number }) {
  const { color } = useTheme();
  const gradient = useId();
  const borderRadius = Math.round(size * 0.3);
  return (
    <View style={[styles.tile, { width: size, height: size, borderRadius }]}>
      <Svg width={size} height={size} style={StyleSheet.absoluteFill}>
        <Defs>
          <LinearGradient id={gradient} x1="0" y1="0" x2="1" y2="1">
            <Stop offset="0" stopColor={mix(color.accent, "#ffffff", 0.72)} />
            <Stop offset="0.52" stopColor={color.accent} />
            <Stop offset="1" stopColor={mix(color.accent, "#000000", 0.74)} />
          </LinearGradient>
        </Defs>
        <Rect width={size} height={size} fill={`url(#${gradient})`} />
      </Svg>
      <View style={[StyleSheet.absoluteFill, styles.edge, { borderRadius }]} />
      <Icon name="client-plus" size={Math.round(size * 0.64)} color={color.onAccent} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { alignItems: "center", justifyContent: "center", overflow: "hidden" },
  edge: { borderWidth: 0.5, borderColor: PLUS_COLORS.markEdge, pointerEvents: "none" },
});
