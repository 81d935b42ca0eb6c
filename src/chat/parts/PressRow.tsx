import { type ReactNode, useContext } from "react";
import { type Insets, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { boxStyle, OpeningCtx, Pressable, pick, rippleOf, useSpec, useTheme } from "@/design";
import { pressedBg } from "./pressedBg";

export type PressRowProps = {
  /** Without it the row only shows something. */
  onPress?: () => void;
  children: ReactNode;
  /** Set when a press expands or collapses the content beneath. */
  expanded?: boolean;
  label?: string;
  /** Only for a row without others to press right above or below it. */
  hitSlop?: Insets;
  style?: StyleProp<ViewStyle>;
};

/** One line of things side by side, to press as a whole. */
export function PressRow({ onPress, children, expanded, label, hitSlop, style }: PressRowProps) {
  const theme = useTheme();
  const open = useContext(OpeningCtx);
  const { root } = pick(useSpec("run-action"), "action");
  const row = [styles.row, boxStyle(root, theme), { minHeight: root.h }];
  if (!onPress) {
    return (
      <View aria-label={label} style={[row, style]}>
        {children}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-expanded={expanded}
      onPress={expanded === undefined ? onPress : () => open(onPress)}
      ripple={rippleOf(theme)}
      hitSlop={hitSlop}
      style={({ pressed }) => [row, pressedBg(theme, pressed), style]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center" } });
