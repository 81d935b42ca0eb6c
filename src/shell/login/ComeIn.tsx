import { useEffect } from "react";
import { Animated, Easing, useAnimatedValue } from "react-native";
import { type ComeInView, entrances } from "./entrances";

/** The phone's own side moves it. */
export const ComeIn: ComeInView = ({ entrance, delay = 0, style, children }) => {
  const { x = 0, y = 0, scale = 1, opacity, ms, ease } = entrances[entrance];
  const progress = useAnimatedValue(0);
  useEffect(() => {
    const animation = Animated.timing(progress, {
      toValue: 1,
      duration: ms,
      delay,
      easing: Easing.bezier(...ease),
      useNativeDriver: true,
    });
    animation.start();
    return () => animation.stop();
  }, [progress]);
  const between = (from: number, to: number) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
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
