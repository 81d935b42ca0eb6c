import { useEffect, useState } from "react";
import { Animated, Easing, useAnimatedValue } from "react-native";
import type { PixelWaveView } from "./motionProps";
import { PIXEL_DOTS, PIXEL_PERIOD, pixelFrames } from "./pixelFrames";

const DOTS = PIXEL_DOTS.map((dot) => ({ ...dot, frames: pixelFrames(dot.delay) }));

/** Animated by the native driver; JavaScript only starts and stops it. */
export const PixelWave: PixelWaveView = ({ color }) => {
  const loop = useAnimatedValue(0);
  const [dots] = useState(() =>
    DOTS.map(({ frames, ...dot }) => ({
      ...dot,
      opacity: loop.interpolate({ inputRange: frames.input, outputRange: frames.output }),
    })),
  );
  useEffect(() => {
    const animation = Animated.loop(
      Animated.timing(loop, {
        toValue: 1,
        duration: PIXEL_PERIOD,
        easing: Easing.linear,
        useNativeDriver: true,
        // `FlatList` puts off rendering rows as long as an interaction lasts.
        isInteraction: false,
      }),
    );
    animation.start();
    return () => animation.stop();
  }, [loop]);
  return (
    <>
      {dots.map(({ id, style, opacity }) => (
        <Animated.View key={id} style={[style, { backgroundColor: color, opacity }]} />
      ))}
    </>
  );
};
