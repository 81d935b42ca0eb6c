import { StyleSheet, Text } from "react-native";
import { Icon } from "../../icons/Icon";
import type { IconName } from "../../icons/iconSets";
import { pick, side, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { groupTrailingLook } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";

export type GroupAction = {
  label: string;
  /** Drawn in place of the label, which then only screen readers get. */
  icon?: IconName;
  onPress: () => void;
  disabled?: boolean;
};

/** How far the circle sticks out, so that the icon in it lines up with the texts' edge. */
const OVERHANG = 6;

/** The action at the end of a group's label. */
export function GroupActionButton({ label, icon, onPress, disabled }: GroupAction) {
  const theme = useTheme();
  const { actionColor, actionSize, actionPressed } = groupTrailingLook(theme);
  const box = pick(useSpec("list-group"), "card").parts.label;
  const fontSize = box?.text?.size ?? 14;
  const circle = { width: actionSize, height: actionSize, borderRadius: actionSize / 2 };

  // Touches on the rows below go to those rows, so the touch area grows mostly upwards.
  const { hit } = theme.metrics;
  const bottom = (side(box?.padding, 2) ?? 0) - (icon ? OVERHANG : 0);
  const top = hit - bottom - (icon ? actionSize : 1.2 * fontSize);
  const aside = icon ? (hit - actionSize) / 2 : 8;
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      hitSlop={{ top, bottom, left: aside, right: aside }}
      style={({ pressed }) => [
        icon && [styles.icon, circle],
        pressed && (icon ? { backgroundColor: actionPressed } : styles.pressed),
        disabled && styles.disabled,
      ]}
    >
      {icon ? (
        <Icon name={icon} size={actionSize - 2 * OVERHANG} color={actionColor} />
      ) : (
        <Text
          numberOfLines={1}
          style={[textStyle(box?.text, theme), styles.label, { fontSize, color: actionColor }]}
        >
          {label}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  icon: { margin: -OVERHANG, alignItems: "center", justifyContent: "center" },
  label: { fontWeight: "500" },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.4 },
});
