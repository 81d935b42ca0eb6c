import { StyleSheet, View } from "react-native";
import { browserStyle } from "../browserStyle";
import type { TurningView } from "./turningProps";

/** A CSS animation, which the browser runs without JavaScript. */
export const Turning: TurningView = ({ msPerTurn, style, ...props }) => (
  <View
    {...props}
    style={[style, styles.turning, browserStyle({ animationDuration: `${msPerTurn}ms` })]}
  />
);

const styles = StyleSheet.create({
  turning: {
    // `browserStyle` takes only texts. react-native-web makes a `@keyframes` rule of this.
    ...({ animationKeyframes: [{ to: { transform: "rotate(360deg)" } }] } as Record<never, never>),
    ...browserStyle({ animationTimingFunction: "linear", animationIterationCount: "infinite" }),
  },
});
