import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";

export type ButtonVariant =
  "filled" | "secondary" | "block" | "pill" | "small" | "outline" | "nav" | "link" | "danger";

export type ButtonProps = {
  title: string;
  onPress?: () => void;
  disabled?: boolean;
  /** Before the title: an icon or a spinner. */
  icon?: ReactNode;
  style?: StyleProp<ViewStyle>;
  variant?: ButtonVariant;
  block?: boolean;
  size?: "small";
  /** A long title takes more lines: for words that aren't the app's own, and must be read whole. */
  wraps?: boolean;
  /** Given for a button that stays chosen or not. */
  chosen?: boolean;
};

export const buttonStyles = StyleSheet.create({
  button: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    overflow: "hidden",
    maxWidth: "100%",
  },
  block: { alignSelf: "stretch" },
  label: { flexShrink: 1, minWidth: 0 },
});
