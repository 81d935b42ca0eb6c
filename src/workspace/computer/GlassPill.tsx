import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Pressable, rippleOf, roundRipple, touchSlop } from "@/design";
import { useDarkTheme } from "./DarkScope";
import { DESK } from "./deskSizes";

type GlassPillProps = {
  children: ReactNode;
  /** Makes it a button, which `label` names. */
  onPress?: () => void;
  label?: string;
  /** A circle. */
  round?: boolean;
  h?: number;
  radius?: number;
  padX?: number;
  style?: StyleProp<ViewStyle>;
};

/** A small surface that floats over a desktop. */
export function GlassPill({ children, onPress, label, round, style, ...size }: GlassPillProps) {
  const { h = DESK.badgeH, padX = DESK.badgePadX } = size;
  const theme = useDarkTheme();
  const look = [
    styles.pill,
    useDeskSurface(),
    { minHeight: h, borderRadius: size.radius ?? h / 2, paddingHorizontal: round ? 0 : padX },
    round && { width: h },
    style,
  ];
  if (!onPress) return <View style={look}>{children}</View>;
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      hitSlop={touchSlop(theme, { w: round ? h : undefined, h })}
      ripple={round ? roundRipple(theme, h) : rippleOf(theme)}
      style={({ pressed }) => [look, pressed && theme.skin === "ios" && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

export function useDeskSurface(): ViewStyle {
  const { skin, color, m3, shadow } = useDarkTheme();
  return skin === "android"
    ? { backgroundColor: m3?.high ?? color.surface, boxShadow: shadow.m3 }
    : { backgroundColor: color.tooltip };
}

const styles = StyleSheet.create({
  pill: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 6 },
  pressed: { opacity: 0.7 },
});
