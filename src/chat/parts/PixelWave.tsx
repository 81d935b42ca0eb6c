import { useState } from "react";
import { Animated, Easing } from "react-native";
import { useLoop } from "@/design";
import type { PixelWaveView } from "./motionProps";
import { PIXEL_DOTS, PIXEL_PERIOD, pixelFrames } from "./pixelFrames";

const DOTS = PIXEL_DOTS.map((dot) => ({ ...dot, frames: pixelFrames(dot.delay) }));

export const PixelWave: PixelWaveView = ({ color }) => {
  const wave = useLoop({ from: 0, to: 1, ms: PIXEL_PERIOD, easing: Easing.linear });
  const [dots] = useState(() =>
    DOTS.map(({ frames, ...dot }) => ({
      ...dot,
      opacity: wave.interpolate({ inputRange: frames.input, outputRange: frames.output }),
    })),
  );
  return (
    <>
      {dots.map(({ id, style, opacity }) => (
        <Animated.View key={id} style={[style, { backgroundColor: color, opacity }]} />
      ))}
    </>
  );
};
