import type { ReactNode } from "react";
import { type StyleProp, Text, type TextStyle } from "react-native";
import { useTheme } from "../../theme/useTheme";

export type MonoProps = {
  children?: ReactNode;
  tone?: "secondary" | "tertiary" | "success" | "warning" | "danger";
  style?: StyleProp<TextStyle>;
  lines?: number;
  /** How many times its usual size it grows at most. */
  maxFontSizeMultiplier?: number;
};

/**
 * A value in the monospaced font: ids, paths, amounts. Phones cut it in the middle, as its end tells as
 * much as its beginning; browsers can cut only the end.
 */
export function Mono({ children, tone = "tertiary", style, lines = 1, ...props }: MonoProps) {
  const { type, color, fonts } = useTheme();
  const toned = {
    secondary: color.textSecondary,
    tertiary: color.textTertiary,
    success: color.successText,
    warning: color.warningText,
    danger: color.dangerText,
  };
  return (
    <Text
      {...props}
      numberOfLines={lines}
      ellipsizeMode={lines === 1 ? "middle" : "tail"}
      style={[
        type.rowValue,
        { fontFamily: fonts.mono, fontVariant: ["tabular-nums"], color: toned[tone] },
        style,
      ]}
    >
      {children}
    </Text>
  );
}
