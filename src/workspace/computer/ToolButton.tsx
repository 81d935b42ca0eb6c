import { StyleSheet } from "react-native";
import { Icon, type IconName, Pressable, roundRipple, touchSlop, useTheme } from "@/design";

type ToolButtonProps = {
  icon: IconName;
  label: string;
  onPress: () => void;
  disabled?: boolean;
};

const SIZE = 40;

/** A round button of a pill that floats over the desktop. */
export function ToolButton({ icon, label, onPress, disabled }: ToolButtonProps) {
  const theme = useTheme();
  const { color } = theme;
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      ripple={roundRipple(theme, SIZE)}
      hitSlop={touchSlop(theme, { w: SIZE, h: SIZE })}
      style={({ pressed }) => [
        styles.button,
        pressed && theme.skin === "ios" && { backgroundColor: color.fillHover },
        disabled && styles.disabled,
      ]}
    >
      <Icon name={icon} size={19} color={color.textHeading} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: "center",
    justifyContent: "center",
  },
  disabled: { opacity: 0.38 },
});
