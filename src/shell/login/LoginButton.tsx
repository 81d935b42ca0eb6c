/*
 * Draws the login page's buttons, whose look comes from the "login-field" spec, picked by `kind`.
 * The title stays while a button is busy; only the icon gives way to the spinner.
 */
import type { ReactNode } from "react";
import { StyleSheet, Text } from "react-native";
import {
  boxStyle,
  Pressable,
  pick,
  rippleOf,
  Spinner,
  useShellSpec,
  useSpec,
  useTheme,
} from "@/design";

type Props = {
  kind: "primary" | "provider";
  title: string;
  icon?: ReactNode;
  /** Shows a spinner in the icon's place. */
  busy: boolean;
  /**
   * Separate from `busy`, which doesn't stop presses by itself: a caller that wants a busy button
   * to be dead must set both.
   */
  disabled: boolean;
  onPress: () => void;
};

export function LoginButton({ kind, title, icon, busy, disabled, onPress }: Props) {
  const theme = useTheme();
  const { m3, color } = theme;
  const { btn } = useShellSpec().login;
  const { root } = pick(useSpec("login-field"), kind);
  // One colour serves the title, the spinner and the ripple. A primary button takes it from the
  // `m3` palette where the theme has one, and otherwise from the general colours.
  const titleColor = kind === "primary" ? (m3?.onPrimary ?? color.onAccent) : color.onGoogleButton;
  return (
    <Pressable
      role="button"
      // Without a label Android's reader says "busy" in place of the title, also later on.
      aria-label={title}
      aria-disabled={disabled}
      aria-busy={busy}
      disabled={disabled}
      onPress={onPress}
      ripple={rippleOf(theme, titleColor)}
      style={[styles.button, boxStyle(root, theme, { size: "h" }), disabled && styles.disabled]}
    >
      {busy ? <Spinner color={titleColor} /> : icon}
      <Text
        numberOfLines={1}
        style={[
          styles.title,
          {
            color: titleColor,
            fontSize: btn.size,
            fontWeight: btn.weight,
            lineHeight: root.text?.lineHeight,
            letterSpacing: btn.ls,
          },
        ]}
      >
        {title}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { flexDirection: "row", alignItems: "center", justifyContent: "center" },
  title: { flexShrink: 1 },
  disabled: { opacity: 0.38 },
});
