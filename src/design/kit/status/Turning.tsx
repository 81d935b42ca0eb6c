import { useEffect } from "react";
import { Animated, Easing, useAnimatedValue } from "react-native";
import type { TurningView } from "./turningProps";

/** The native driver runs the animation; JavaScript only starts and stops it. */
export const Turning: TurningView = ({ msPerTurn, style, ...props }) => {
  const turn = useAnimatedValue(0);
  useEffect(() => {
    const animation = Animated.loop(
      Animated.timing(turn, {
        toValue: 1,
        duration: msPerTurn,
        easing: Easing.linear,
        useNativeDriver: true,
        // React Native's lists put off rendering rows while an interaction lasts.
        isInteraction: false,
      }),
    );
    animation.start();
    return () => animation.stop();
  }, [turn, msPerTurn]);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ["0deg", "360deg"] });
  return <Animated.View {...props} style={[style, { transform: [{ rotate }] }]} />;
};
