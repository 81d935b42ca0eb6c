import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { boxStyle, Pressable, pick, rippleOf, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

const LONG_PRESS_MS = 450;
/** A bubble of one line is a little lower than a finger needs. */
const SLOP = { top: 3, bottom: 3 };

export type BubbleProps = {
  /** A string is rendered in the bubble's own text style. */
  children: ReactNode;
  /** The message hasn't reached the agent. */
  dim?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  expanded?: boolean;
  /** Read out in place of the content. */
  label?: string;
};

/** What the user said. */
export function Bubble({ children, dim, onPress, onLongPress, expanded, label }: BubbleProps) {
  const theme = useTheme();
  const { t } = useT();
  const { bubble } = pick(useSpec("user-message")).parts;
  const { opacity } = pick(useSpec("queued")).parts.bubble ?? {};
  const look = [styles.bubble, boxStyle(bubble, theme), dim && { opacity }];
  const content =
    typeof children === "string" ? (
      <Text style={textStyle(bubble?.text, theme)}>{children}</Text>
    ) : (
      children
    );
  if (!onPress && !onLongPress) return <View style={look}>{content}</View>;
  return (
    <Pressable
      role="button"
      aria-label={label || t("Message actions")}
      accessibilityHint={label ? t("Shows the time and message actions") : undefined}
      aria-expanded={expanded}
      onPress={onPress}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      ripple={rippleOf(theme)}
      hitSlop={SLOP}
      style={({ pressed }) => [look, pressed && theme.skin === "ios" && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bubble: { maxWidth: "100%" },
  pressed: { opacity: 0.85 },
});
