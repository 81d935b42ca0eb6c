import { type Insets, StyleSheet } from "react-native";
import {
  Icon,
  type IconName,
  Pressable,
  pick,
  roundRipple,
  touchSlop,
  useSpec,
  useTheme,
} from "@/design";
import { pressedBg } from "./pressedBg";

export type InlineIconButtonProps = {
  icon: IconName;
  /** Read out, never shown. */
  label: string;
  onPress?: () => void;
  size?: number;
  height?: number;
  iconSize?: number;
  radius?: number;
  color?: string;
  /** For a button with neighbours, whose touch areas would overlap its own. */
  hitSlop?: Insets;
  /** What the button did has just worked. */
  ok?: boolean;
};

/** A glyph to press within a row or a card. */
export function InlineIconButton({ icon, label, onPress, ok, ...props }: InlineIconButtonProps) {
  const theme = useTheme();
  const { parts } = pick(useSpec("reply-actions"));
  const { button } = parts;
  const width = props.size ?? button?.w;
  const height = props.height ?? props.size ?? button?.h ?? width;
  const radius = typeof button?.radius === "number" ? button.radius : undefined;
  const { color } = theme;
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      ripple={roundRipple(theme, Math.max(width ?? 0, height ?? 0))}
      hitSlop={props.hitSlop ?? touchSlop(theme, { w: width, h: height })}
      style={({ pressed }) => [
        styles.button,
        { width, height, borderRadius: props.radius ?? radius },
        pressedBg(theme, pressed, color.fill),
      ]}
    >
      <Icon
        name={icon}
        size={props.iconSize ?? parts.icon?.icon?.size}
        color={ok ? color.successText : (props.color ?? color.textSecondary)}
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: "center", justifyContent: "center" },
});
