import { useEffect } from "react";
import { Animated, Easing, useAnimatedValue } from "react-native";
import type { TurningView } from "./turningProps";

/** The phone's own side turns it; this thread only starts and stops it. */
export const Turning: TurningView = ({ msPerTurn, style, ...props }) => {
  const turn = useAnimatedValue(0);
  useEffect(() => {
    const animation = Animated.loop(
      Animated.timing(turn, {
        toValue: 1,
        duration: msPerTurn,
        easing: Easing.linear,
        useNativeDriver: true,
        // Lists put off drawing their rows as long as an interaction lasts.
        isInteraction: false,
      }),
    );
    animation.start();
    return () => animation.stop();
  }, [turn, msPerTurn]);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ["0deg", "360deg"] });
  return <Animated.View {...props} style={[style, { transform: [{ rotate }] }]} />;
};
