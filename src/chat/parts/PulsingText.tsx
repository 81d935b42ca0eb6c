import { useEffect } from "react";
import { Animated, Easing, useAnimatedValue } from "react-native";
import { PULSE, type PulsingTextView } from "./motionProps";

/** Animated by the native driver; JavaScript only starts and stops it. */
export const PulsingText: PulsingTextView = ({ style, ...props }) => {
  const opacity = useAnimatedValue(1);
  useEffect(() => {
    const fadeTo = (toValue: number) =>
      Animated.timing(opacity, {
        toValue,
        duration: PULSE.ms,
        easing: Easing.inOut(Easing.quad),
        useNativeDriver: true,
        // `FlatList` puts off rendering rows as long as an interaction lasts.
        isInteraction: false,
      });
    const animation = Animated.loop(Animated.sequence([fadeTo(PULSE.lowest), fadeTo(1)]));
    animation.start();
    return () => animation.stop();
  }, [opacity]);
  return <Animated.Text {...props} style={[style, { opacity }]} />;
};
