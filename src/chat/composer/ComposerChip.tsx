import type { ReactNode } from "react";
import { StyleSheet } from "react-native";
import {
  Icon,
  type IconName,
  Pressable,
  pick,
  rippleOf,
  touchSlop,
  useSpec,
  useTheme,
} from "@/design";

/** The diameter of the round controls in the composer's row, except the send button. */
export const useChipSize = (): number => pick(useSpec("composer"), "idle").parts.chip?.h ?? 34;

export type ComposerChipProps = {
  icon: IconName;
  /** Read out, never shown. */
  label: string;
  onPress: () => void;
  /** Rendered in place of the icon. */
  children?: ReactNode;
  /** In the colours of a warning, for a session with full access. */
  tone?: "full";
  iconSize?: number;
};

export function ComposerChip({
  icon,
  label,
  onPress,
  children,
  tone,
  iconSize = 19,
}: ComposerChipProps) {
  const theme = useTheme();
  const { color, skin } = theme;
  const size = useChipSize();
  const background = pick(useSpec("composer"), "idle").parts.chip?.background;
  const warns = tone === "full";
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      hitSlop={touchSlop(theme, { w: size, h: size })}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [
        styles.chip,
        { width: size, height: size, borderRadius: size / 2 },
        {
          backgroundColor: warns
            ? color.permissionWarningBg
            : (theme.resolve(background) ?? color.fill),
        },
        pressed && skin === "ios" && styles.pressed,
        pressed && skin === "ios" && !warns && { backgroundColor: color.fillHover },
      ]}
    >
      {children ?? (
        <Icon
          name={icon}
          size={iconSize}
          color={warns ? color.permissionWarning : color.textSecondary}
        />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // On the narrowest phones the chips shrink to fit the row.
  chip: { flexShrink: 1, alignItems: "center", justifyContent: "center" },
  pressed: { transform: [{ scale: 0.97 }] },
});
