import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { useReduceMotion } from "@/common/gestures/useReduceMotion";
import { PixelWave } from "./PixelWave";
import { PIXEL_DOTS, PIXEL_GRID } from "./pixelFrames";

/** Says that the agent begins to think. */
export const PixelLoader = memo(function PixelLoader({
  color,
  size = PIXEL_GRID,
}: {
  color: string;
  size?: number;
}) {
  const still = useReduceMotion();
  return (
    <View aria-hidden style={[styles.box, { width: size, height: size }]}>
      <View style={styles.grid}>
        {still ? (
          PIXEL_DOTS.map((dot) => (
            <View key={dot.id} style={[dot.style, styles.still, { backgroundColor: color }]} />
          ))
        ) : (
          <PixelWave color={color} />
        )}
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  box: { alignItems: "center", justifyContent: "center" },
  grid: { width: PIXEL_GRID, height: PIXEL_GRID },
  still: { opacity: 0.5 },
});
