import type { ReactNode, Ref } from "react";
import { StyleSheet, View } from "react-native";
import {
  boxStyle,
  HeadingButton,
  LongText,
  pick,
  rippleOf,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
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
  /** Of what can be pressed. */
  ref?: Ref<View>;
};

/** What the user said. */
export function Bubble({ children, dim, onPress, onLongPress, expanded, ref }: BubbleProps) {
  const theme = useTheme();
  const { t } = useT();
  const { bubble } = pick(useSpec("user-message")).parts;
  const { opacity } = pick(useSpec("queued")).parts.bubble ?? {};
  const look = [styles.bubble, boxStyle(bubble, theme), dim && { opacity }];
  const content =
    typeof children === "string" ? (
      <LongText style={textStyle(bubble?.text, theme)}>{children}</LongText>
    ) : (
      children
    );
  if (!onPress && !onLongPress) return <View style={look}>{content}</View>;
  return (
    <HeadingButton
      ref={ref}
      level={2}
      accessibilityHint={t("Shows the time and message actions")}
      aria-expanded={expanded}
      onPress={onPress}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      ripple={rippleOf(theme)}
      hitSlop={SLOP}
      style={({ pressed }) => [look, pressed && theme.skin === "ios" && styles.pressed]}
    >
      {content}
    </HeadingButton>
  );
}

const styles = StyleSheet.create({
  bubble: { maxWidth: "100%" },
  pressed: { opacity: 0.85 },
});
