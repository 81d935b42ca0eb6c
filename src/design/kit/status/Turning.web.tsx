import { StyleSheet, View } from "react-native";
import { browserStyle } from "../browserStyle";
import type { TurningView } from "./turningProps";

/** The browser turns it by itself. */
export const Turning: TurningView = ({ msPerTurn, style, ...props }) => (
  <View
    {...props}
    style={[style, styles.turning, browserStyle({ animationDuration: `${msPerTurn}ms` })]}
  />
);

const styles = StyleSheet.create({
  turning: {
    // Not a style that `browserStyle` could say: the toolkit makes a rule of it.
    ...({ animationKeyframes: [{ to: { transform: "rotate(360deg)" } }] } as Record<never, never>),
    ...browserStyle({ animationTimingFunction: "linear", animationIterationCount: "infinite" }),
  },
});
