import { Text } from "react-native";
import { type BlockKind, blockButtonLook } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { ownColors } from "../ownColors";
import { type ButtonProps, buttonStyles as styles } from "./buttonBase";
import { Pressable } from "./Pressable";
import { rippleOf, touchSlop } from "./rippleOf";

export type BlockButtonKind = Exclude<BlockKind, "filled">;

type Props = Omit<ButtonProps, "variant" | "block" | "size"> & { kind: BlockButtonKind };

/** The full-width button beside or beneath a screen's main one. */
export function BlockButton({ title, onPress, disabled, icon, style, kind, label }: Props) {
  const theme = useTheme();
  const look = blockButtonLook(theme, kind);
  const ios = theme.skin === "ios";
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      ripple={rippleOf(theme, look.fg)}
      hitSlop={touchSlop(theme, { h: look.height })}
      style={({ pressed }) => [
        styles.button,
        styles.block,
        look.bg && ownColors,
        {
          gap: 8,
          minHeight: look.height,
          borderRadius: look.radius,
          paddingHorizontal: look.paddingX,
          backgroundColor: look.bg,
          borderWidth: look.borderWidth,
          borderColor: look.borderColor,
          boxShadow: look.shadow,
        },
        pressed && ios && (look.pressedBg ? { backgroundColor: look.pressedBg } : { opacity: 0.7 }),
        disabled && { opacity: ios ? 0.35 : 0.38 },
        style,
      ]}
    >
      {icon}
      <Text
        numberOfLines={1}
        style={[
          styles.label,
          {
            color: look.fg,
            fontSize: look.fontSize,
            fontWeight: look.fontWeight,
            lineHeight: look.lineHeight,
            letterSpacing: look.letterSpacing,
          },
        ]}
      >
        {title}
      </Text>
    </Pressable>
  );
}
