import type { ReactNode } from "react";
import { type Insets, StyleSheet, Text, View, type ViewStyle } from "react-native";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useLargeLetters, useLettersWidth } from "../../theme/largeLetters";
import { chipSizeLook } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { browserStyle } from "../browserStyle";
import { Pressable } from "./Pressable";
import { rippleOf, touchSlop } from "./rippleOf";

export type ChipProps = {
  label?: string;
  icon?: ReactNode;
  trailing?: ReactNode;
  /** Without it the chip can't be pressed. */
  onPress?: () => void;
  /** Fades the chip and ignores presses. */
  disabled?: boolean;
  /** When set, to true or false, the chip is one of several choices. */
  selected?: boolean;
  /** When set, the chip opens something, and looks selected while that is open. */
  expanded?: boolean;
  /** Looks selected, without being a choice. */
  filled?: boolean;
  /** Replaces the background colour. */
  background?: string;
  /** What screen readers say in place of the label. */
  accessibilityLabel?: string;
  size?: "sm";
  /** The side with free room, if a neighbour stands close on the other: there it takes more touches. */
  free?: "left" | "right";
};

/** About the width of a chip with a label of two letters. */
const SHORTEST = 40;
/** A longer label is cut off, even in a row that scrolls sideways. */
const LONGEST = 240;

export function Chip({ label, icon, trailing, onPress, selected, size, ...props }: ChipProps) {
  const theme = useTheme();
  const { color } = theme;
  const { root } = pick(useSpec("chip"), label ? "context" : "icon", "context");
  const sized = chipSizeLook(root, size);
  const slop = touchSlop(theme, {
    h: sized?.height ?? root.h,
    w: label ? SHORTEST : (sized?.width ?? root.w),
  });
  const large = useLargeLetters();
  const maxWidth = useLettersWidth(LONGEST);
  const filled = selected || props.expanded || props.filled;
  const box: ViewStyle[] = [
    styles.chip,
    boxStyle(root, theme, { size: label ? "h" : true }),
    sized
      ? {
          minHeight: sized.height,
          ...(!label && { width: sized.width, height: sized.height }),
          ...(sized.borderRadius ? { borderRadius: sized.borderRadius } : null),
        }
      : {},
    props.background ? { backgroundColor: props.background } : {},
    filled ? { backgroundColor: color.accent, borderColor: color.accent } : {},
    props.disabled ? styles.faded : {},
  ];
  const content = (
    <>
      {icon}
      {label ? (
        <Text
          numberOfLines={large ? undefined : 1}
          style={[
            styles.label,
            { maxWidth },
            textStyle(root.text, theme),
            sized && { fontSize: sized.fontSize },
            filled && { color: color.onAccent, fontWeight: "600" },
          ]}
        >
          {label}
        </Text>
      ) : null}
      {trailing}
    </>
  );
  const access = {
    "aria-label": props.accessibilityLabel ?? label,
    "aria-checked": selected,
  };
  if (!onPress) {
    return (
      <View role={selected === undefined ? undefined : "radio"} {...access} style={box}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      role={selected === undefined ? "button" : "radio"}
      {...access}
      aria-expanded={props.expanded}
      aria-disabled={props.disabled}
      disabled={props.disabled}
      onPress={onPress}
      ripple={rippleOf(theme, filled ? color.onAccent : undefined)}
      hitSlop={slop && props.free ? lean(slop, props.free) : slop}
      style={box}
    >
      {content}
    </Pressable>
  );
}

const lean = ({ left = 0, right = 0, ...rest }: Insets, side: "left" | "right"): Insets => ({
  ...rest,
  [side]: left + right,
});

const styles = StyleSheet.create({
  chip: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    overflow: "hidden",
    maxWidth: "100%",
    // Also the ones that can't be pressed: a mouse drags the row that they stand in.
    ...browserStyle({ userSelect: "none" }),
  },
  label: { flexShrink: 1 },
  faded: { opacity: 0.45 },
});
