/*
 * Draws a mark with three states, either in a pressable of its own or bare, for a row that is
 * itself the control. Both take the mark's size from the spec of the list row, so the touch area
 * is reckoned from the size that is drawn. Neither keeps the state: a press only calls `onPress`,
 * and the mark changes once the caller passes another `state`.
 */
import { StyleSheet, View } from "react-native";
import { Icon } from "../../icons/Icon";
import { pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";
import { touchSlop } from "../buttons/rippleOf";
import { ownColors } from "../ownColors";

export type CheckboxProps = {
  /** "mixed": only some of the items that it stands for are checked. */
  state: "off" | "on" | "mixed";
  onPress?: () => void;
  /** For screen readers; never shown. */
  label: string;
  disabled?: boolean;
};

export function Checkbox({ state, onPress, label, disabled }: CheckboxProps) {
  const theme = useTheme();
  // If `hit` were 44 and the mark 22, `touchSlop` would add (44 - 22) / 2 = 11 on each side.
  const size = useMarkSize();
  return (
    <Pressable
      role="checkbox"
      aria-label={label}
      aria-checked={ariaChecked(state)}
      disabled={disabled}
      onPress={onPress}
      hitSlop={touchSlop(theme, { w: size, h: size })}
      style={disabled && styles.disabled}
    >
      <CheckMark state={state} />
    </Pressable>
  );
}

/** How a checkbox looks, for a row that is one as a whole. */
export function CheckMark({ state }: Pick<CheckboxProps, "state">) {
  const { color, skin } = useTheme();
  const size = useMarkSize();
  // "mixed" is filled like "on" and differs from it only by its glyph.
  const checked = state !== "off";
  return (
    <View
      style={[
        styles.box,
        {
          width: size,
          height: size,
          borderRadius: skin === "ios" ? size / 2 : Math.round(size / 10),
        },
        checked
          ? [ownColors, { backgroundColor: color.accent }]
          : { borderWidth: 1.5, borderColor: color.borderStrong },
      ]}
    >
      {checked ? (
        <Icon
          name={state === "mixed" ? "minus" : "check"}
          size={Math.round(size * 0.7)}
          color={color.onAccent}
        />
      ) : null}
    </View>
  );
}

/**
 * "off" becomes false and "on" true; "mixed" is passed on as the word that ARIA has for it.
 */
export const ariaChecked = (state: CheckboxProps["state"]) =>
  state === "mixed" ? "mixed" : state === "on";

/**
 * A hook, as it reads the spec: call it on every render. Without a width in the spec the mark is
 * 22 wide.
 */
const useMarkSize = () => pick(useSpec("list-row")).parts.icon?.w ?? 22;

const styles = StyleSheet.create({
  box: { alignItems: "center", justifyContent: "center" },
  disabled: { opacity: 0.4 },
});
