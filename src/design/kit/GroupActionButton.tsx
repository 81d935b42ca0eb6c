import { Text } from "react-native";
import { Icon } from "../icons/Icon";
import type { IconName } from "../icons/iconSets";
import { pick } from "../spec/styles";
import { useSpec } from "../spec/useSpec";
import { groupTrailingLook } from "../theme/skinLooks";
import { useTheme } from "../theme/useTheme";
import { Pressable } from "./Pressable";
import { touchSlop } from "./pressRipple";

export type GroupAction = {
  label: string;
  /** Drawn in place of the label, which is then only read out. */
  icon?: IconName;
  onPress: () => void;
  disabled?: boolean;
};

/** Lets the icon stand on the edge that texts stand on, though its circle is larger. */
const OVERHANG = 6;

/** The action at the end of a group's label. */
export function GroupActionButton({ label, icon, onPress, disabled }: GroupAction) {
  const theme = useTheme();
  const look = groupTrailingLook(theme);
  const fontSize = pick(useSpec("list-group"), "card").parts.label?.text?.size ?? 14;
  const size = look.actionSize;
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      hitSlop={
        icon
          ? touchSlop(theme, { w: size, h: size })
          : { ...touchSlop(theme, { h: fontSize }), left: 8, right: 8 }
      }
      style={({ pressed }) => [
        icon
          ? {
              width: size,
              height: size,
              borderRadius: size / 2,
              margin: -OVERHANG,
              alignItems: "center",
              justifyContent: "center",
              backgroundColor: pressed ? look.actionPressed : undefined,
            }
          : { opacity: pressed ? 0.6 : 1 },
        disabled && { opacity: 0.4 },
      ]}
    >
      {icon ? (
        <Icon name={icon} size={size - 2 * OVERHANG} color={look.actionColor} />
      ) : (
        <Text numberOfLines={1} style={{ fontSize, fontWeight: "500", color: look.actionColor }}>
          {label}
        </Text>
      )}
    </Pressable>
  );
}
