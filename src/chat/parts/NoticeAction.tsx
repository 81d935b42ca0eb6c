import { StyleSheet, Text } from "react-native";
import { Pressable, pick, rippleOf, textStyle, touchSlop, useSpec, useTheme } from "@/design";
import { pressedBg } from "./pressedBg";

export type NoticeActionProps = {
  label: string;
  onPress: () => void;
  danger?: boolean;
  disabled?: boolean;
};

/** What can be done about a notice. */
export function NoticeAction({ label, onPress, danger, disabled }: NoticeActionProps) {
  const theme = useTheme();
  const { color } = theme;
  const { action } = pick(useSpec("chat-notice"), "error").parts;
  return (
    <Pressable
      role="button"
      disabled={disabled}
      onPress={onPress}
      ripple={rippleOf(theme)}
      hitSlop={touchSlop(theme, { h: action?.h })}
      style={({ pressed }) => [
        styles.action,
        { minHeight: action?.h },
        pressedBg(theme, pressed, color.fill),
        disabled && styles.disabled,
      ]}
    >
      <Text
        style={[
          textStyle(action?.text, theme),
          { color: danger ? color.dangerText : color.accentText },
        ]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  action: {
    justifyContent: "center",
    paddingHorizontal: 8,
    borderRadius: 16,
  },
  disabled: { opacity: 0.5 },
});
