/*
 * A line of text that acts as a button, in one of two looks: accented for a main link, quiet for a
 * secondary one. The caller gives the size, and the theme gives the colours.
 */
import { StyleSheet, Text } from "react-native";
import { Pressable, useTheme } from "@/design";
import { accentOf } from "./loginColors";

type Props = {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  /** For a secondary action. */
  quiet?: boolean;
  size: number;
  /** Where it stands beside other text. */
  lineHeight?: number;
};

/**
 * Disabled shows differently in each look: quiet text changes to a fainter colour, accented text
 * keeps its colour and fades to 0.45 opacity.
 */
export function LoginLink({ label, onPress, disabled = false, quiet = false, ...look }: Props) {
  const theme = useTheme();
  const { textSecondary, textQuaternary } = theme.color;
  return (
    <Pressable
      role="button"
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      hitSlop={SLOP}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Text
        numberOfLines={1}
        style={[
          { fontSize: look.size, lineHeight: look.lineHeight },
          quiet
            ? [styles.quiet, { color: disabled ? textQuaternary : textSecondary }]
            : [styles.accented, { color: accentOf(theme) }, disabled && styles.disabled],
        ]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * Widens the touch area without moving the layout: text 20 high can be pressed over 12 + 20 + 12 =
 * 44.
 */
const SLOP = { top: 12, bottom: 12, left: 8, right: 8 };

const styles = StyleSheet.create({
  // Digits of equal width, so that a number that counts down stands still.
  quiet: { fontWeight: "400", fontVariant: ["tabular-nums"] },
  accented: { fontWeight: "500" },
  disabled: { opacity: 0.45 },
  pressed: { opacity: 0.6 },
});
