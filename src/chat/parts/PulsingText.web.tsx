import { StyleSheet, Text } from "react-native";
import { browserStyle } from "@/design";
import { PULSE, type PulsingTextView } from "./motionProps";

/** A CSS animation, which needs no JavaScript while it runs. */
export const PulsingText: PulsingTextView = ({ style, ...props }) => (
  <Text {...props} style={[style, styles.pulsing]} />
);

const styles = StyleSheet.create({
  pulsing: {
    // `browserStyle` can't type this one: react-native-web compiles it into a `@keyframes` rule.
    ...({ animationKeyframes: [{ to: { opacity: PULSE.lowest } }] } as Record<never, never>),
    ...browserStyle({
      animationDuration: `${PULSE.ms}ms`,
      animationDirection: "alternate",
      animationTimingFunction: "cubic-bezier(0.455, 0.03, 0.515, 0.955)",
      animationIterationCount: "infinite",
    }),
  },
});
