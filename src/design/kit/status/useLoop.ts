import { useCallback } from "react";
import { Animated, useAnimatedValue } from "react-native";
import { useWhileInSight } from "../../layers/useWhileInSight";

type Round = {
  from: number;
  to: number;
  ms: number;
  /** Defined outside of the component: with another function the animation begins anew. */
  easing: (share: number) => number;
};

/**
 * A value that goes the same way over and over, for phones. The native driver moves it; JavaScript only
 * starts it when its screen comes in sight, and stops it when a page covers that.
 */
export function useLoop({ from, to, ms, easing }: Round): Animated.Value {
  const value = useAnimatedValue(from);
  const start = useCallback(() => {
    // The driver begins each round where it found the value at the first.
    value.resetAnimation();
    const loop = Animated.loop(
      Animated.timing(value, {
        toValue: to,
        duration: ms,
        easing,
        useNativeDriver: true,
        // React Native's lists put off rendering rows while an interaction lasts.
        isInteraction: false,
      }),
    );
    loop.start();
    return () => loop.stop();
  }, [value, to, ms, easing]);
  useWhileInSight(start);
  return value;
}
