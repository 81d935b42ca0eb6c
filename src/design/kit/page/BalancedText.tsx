import { StyleSheet, Text, type TextProps } from "react-native";
import { browserStyle } from "../browserStyle";

/** Breaks into lines of like length. */
export const BalancedText = ({ style, ...props }: TextProps) => (
  <Text {...props} textBreakStrategy="balanced" style={[styles.balanced, style]} />
);

const styles = StyleSheet.create({ balanced: browserStyle({ textWrap: "balance" }) });
