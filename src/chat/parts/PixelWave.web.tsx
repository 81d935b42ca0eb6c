import { StyleSheet, View } from "react-native";
import { browserStyle } from "@/design";
import type { PixelWaveView } from "./motionProps";
import { PIXEL_DOTS, PIXEL_PERIOD, pixelFrames } from "./pixelFrames";

const { input, output } = pixelFrames(0);
const WAVE = Object.fromEntries(
  input.map((at, step) => [`${at * 100}%`, { opacity: output[step] }]),
);

/** A CSS animation. A negative delay starts it partway through the loop. */
export const PixelWave: PixelWaveView = ({ color }) => (
  <>
    {PIXEL_DOTS.map(({ id, style, delay }) => (
      <View
        key={id}
        style={[
          style,
          styles.waving,
          { backgroundColor: color },
          browserStyle({ animationDelay: `${delay - PIXEL_PERIOD}ms` }),
        ]}
      />
    ))}
  </>
);

const styles = StyleSheet.create({
  waving: {
    // `browserStyle` can't type this one: react-native-web compiles it into a `@keyframes` rule.
    ...({ animationKeyframes: [WAVE] } as Record<never, never>),
    ...browserStyle({
      animationDuration: `${PIXEL_PERIOD}ms`,
      animationTimingFunction: "linear",
      animationIterationCount: "infinite",
    }),
  },
});
