/*
 * Plays an entrance by running one value from 0 to 1 and deriving opacity, shift and scale from
 * it, each ending at the view's normal look.
 */
import { useEffect, useState } from "react";
import { Animated, Easing, useAnimatedValue } from "react-native";
import { type ComeInView, entrances } from "./entrances";

/** Animated by the native driver. */
export const ComeIn: ComeInView = ({ entrance, delay = 0, style, children }) => {
  const { x = 0, y = 0, scale = 1, opacity, ms, ease } = entrances[entrance];
  const progress = useAnimatedValue(0);
  // It plays once, with the props that it mounts with.
  const [animation] = useState(() =>
    Animated.timing(progress, {
      toValue: 1,
      duration: ms,
      delay,
      easing: Easing.bezier(...ease),
      useNativeDriver: true,
    }),
  );
  // The cleanup stops an entrance that is still running, or waiting out its delay, when the view
  // goes away.
  useEffect(() => {
    animation.start();
    return () => animation.stop();
  }, [animation]);
  const between = (from: number, to: number) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  // The shift comes before the scale, so `x` and `y` are not scaled themselves.
  const transform = [
    { translateX: between(x, 0) },
    { translateY: between(y, 0) },
    { scale: between(scale, 1) },
  ];
  return (
    <Animated.View style={[style, { opacity: between(opacity, 1), transform }]}>
      {children}
    </Animated.View>
  );
};
