import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Icon } from "../../icons/Icon";
import type { IconName } from "../../icons/iconSets";
import { boxStyle, pick, side, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { innerRing } from "../buttons/innerRing";
import { Pressable } from "../buttons/Pressable";
import { rippleOf } from "../buttons/rippleOf";

export type MenuItemProps = {
  icon?: IconName;
  title: string;
  sub?: string;
  onPress?: () => void;
  tone?: "danger";
  /** A dangerous entry that was pressed once: the next press does it. */
  armed?: boolean;
  trailing?: ReactNode;
};

/** An entry of a `PopoverMenu`. Its `onPress` has to close the menu. */
export function MenuItem({ icon, title, sub, onPress, tone, armed, trailing }: MenuItemProps) {
  const theme = useTheme();
  const { color, type } = theme;
  const { parts } = pick(useSpec("context-menu"));
  const own = tone === "danger" ? parts.danger : parts.item;
  const tint =
    theme.resolve(own?.text?.color) ?? (tone === "danger" ? color.dangerText : color.textPrimary);
  const half = (side(parts.item?.padding, 1) ?? 0) / 2;
  const tinted = {
    backgroundColor: color.dangerBg,
    marginHorizontal: half,
    paddingLeft: half,
    paddingRight: half,
  };
  return (
    <Pressable
      role="menuitem"
      aria-label={sub ? `${title}, ${sub}` : title}
      disabled={!onPress}
      onPress={onPress}
      ripple={rippleOf(theme, undefined, "strong")}
      style={({ pressed }) => [
        styles.item,
        innerRing,
        boxStyle(parts.item, theme),
        { minHeight: parts.item?.h ?? 46 },
        armed && [styles.armed, tinted],
        pressed && theme.skin === "ios" && { backgroundColor: color.fillSubtle },
      ]}
    >
      {icon ? <Icon name={icon} size={parts.icon?.icon?.size ?? 19} color={tint} /> : null}
      <View style={[styles.texts, sub ? styles.twoLines : null]}>
        <Text numberOfLines={1} style={[textStyle(parts.item?.text, theme), { color: tint }]}>
          {title}
        </Text>
        {sub ? (
          <Text
            numberOfLines={2}
            style={[type.rowSub, { color: armed ? tint : color.textTertiary }]}
          >
            {sub}
          </Text>
        ) : null}
      </View>
      {trailing}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  item: { flexDirection: "row", alignItems: "center" },
  armed: { borderRadius: 8 },
  texts: { flex: 1 },
  twoLines: { paddingVertical: 6 },
});
