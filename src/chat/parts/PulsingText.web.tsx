import { StyleSheet, Text } from "react-native";
import { browserStyle } from "@/design";
import { PULSE, type PulsingTextView } from "./motionProps";

/** The browser fades it by itself. */
export const PulsingText: PulsingTextView = ({ style, ...props }) => (
  <Text {...props} style={[style, styles.pulsing]} />
);

const styles = StyleSheet.create({
  pulsing: {
    // Not a style that `browserStyle` could say: the toolkit makes a rule of it.
    ...({ animationKeyframes: [{ to: { opacity: PULSE.lowest } }] } as Record<never, never>),
    ...browserStyle({
      animationDuration: `${PULSE.ms}ms`,
      animationDirection: "alternate",
      animationTimingFunction: "cubic-bezier(0.455, 0.03, 0.515, 0.955)",
      animationIterationCount: "infinite",
    }),
  },
});
