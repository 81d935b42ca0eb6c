import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";

export type ButtonVariant =
  "filled" | "secondary" | "block" | "pill" | "small" | "outline" | "nav" | "link" | "danger";

export type ButtonProps = {
  title: string;
  /** Its name for screen readers, where the title alone doesn't say what it is about. */
  label?: string;
  onPress?: () => void;
  disabled?: boolean;
  /** Before the title: an icon or a spinner. */
  icon?: ReactNode;
  style?: StyleProp<ViewStyle>;
  variant?: ButtonVariant;
  block?: boolean;
  size?: "small";
  /** Lets a long title wrap: for texts that come from outside the app and must be read whole. */
  wraps?: boolean;
  /** Set for a toggle button: whether it is on. */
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
  pill: { borderRadius: 999 },
  label: { flexShrink: 1, minWidth: 0 },
});
