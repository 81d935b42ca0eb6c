/*
 * Plays the same entrances in the browser, with a CSS animation for each name and the delay set on
 * each view.
 */
import { StyleSheet, View, type ViewStyle } from "react-native";
import { browserStyle } from "@/design";
import { type ComeInView, type EntranceName, entrances } from "./entrances";

/** Animated by CSS. */
export const ComeIn: ComeInView = ({ entrance, delay = 0, style, children }) => (
  <View style={[style, styles[entrance], browserStyle({ animationDelay: `${delay}ms` })]}>
    {children}
  </View>
);

function keyframes(name: EntranceName): ViewStyle {
  const { x = 0, y = 0, scale = 1, opacity, ms, ease } = entrances[name];
  const from = { opacity, transform: `translate(${x}px, ${y}px) scale(${scale})` };
  // Only the start is given, so CSS animates towards the view's own style. "backwards" applies
  // that start during the delay too; without it the view would show in place first and then jump.
  return {
    // `browserStyle` can't express this one: react-native-web turns it into a CSS rule.
    ...({ animationKeyframes: [{ from }] } as Record<never, never>),
    ...browserStyle({
      animationDuration: `${ms}ms`,
      animationTimingFunction: `cubic-bezier(${ease})`,
      animationFillMode: "backwards",
    }),
  };
}

const styles = StyleSheet.create({
  rise: keyframes("rise"),
  fwd: keyframes("fwd"),
  back: keyframes("back"),
  digit: keyframes("digit"),
});
