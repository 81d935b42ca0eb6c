import { StyleSheet, Text } from "react-native";
import { boxStyle, Pressable, pick, rippleOf, textStyle, useSpec, useTheme } from "@/design";
import { pressedBg } from "./pressedBg";

export type TextActionProps = {
  label: string;
  onPress?: () => void;
  disabled?: boolean;
  tone?: "accent" | "muted";
};

export function TextAction({ label, onPress, disabled, tone }: TextActionProps) {
  const theme = useTheme();
  const { color } = theme;
  const { link } = pick(useSpec("run-approval")).parts;
  const tones = { accent: color.accentText, muted: color.textTertiary };
  return (
    <Pressable
      role="button"
      disabled={disabled}
      onPress={onPress}
      ripple={rippleOf(theme)}
      hitSlop={8}
      style={({ pressed }) => [
        styles.action,
        boxStyle(link, theme, { size: "h" }),
        pressedBg(theme, pressed, color.fill),
        disabled && styles.disabled,
      ]}
    >
      <Text
        numberOfLines={1}
        style={[textStyle(link?.text, theme), { color: tone ? tones[tone] : color.textSecondary }]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  action: { justifyContent: "center" },
  disabled: { opacity: 0.5 },
});
