import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Chevron } from "../../icons/glyphs";
import { Icon } from "../../icons/Icon";
import type { IconName } from "../../icons/iconSets";
import { pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { innerRing } from "../buttons/innerRing";
import { Pressable } from "../buttons/Pressable";
import { rippleOf } from "../buttons/rippleOf";
import { useShownChoice } from "./ChoiceScroll";
import { BADGE_TILES, IconBadge, type IconBadgeProps } from "./IconBadge";

export type PickerRowProps = {
  icon?: IconName;
  iconTone?: IconBadgeProps["tone"];
  title: string;
  sub?: string;
  /** The limit of lines: one by default, more for a text that must be read whole. */
  subLines?: number;
  selected?: boolean;
  chevron?: boolean;
  trailing?: ReactNode;
  onPress?: () => void;
  disabled?: boolean;
};

export function PickerRow({
  icon,
  title,
  sub,
  selected,
  onPress,
  disabled,
  ...props
}: PickerRowProps) {
  const theme = useTheme();
  const ref = useShownChoice(selected);
  const { color } = theme;
  const { row, ...parts } = pick(useSpec("picker"), "project").parts;
  const ios = theme.skin === "ios";
  // The second line says why the row can't be chosen, so it doesn't fade.
  const faded = disabled && styles.faded;
  return (
    <Pressable
      ref={ref}
      role="menuitem"
      aria-label={sub ? `${title}, ${sub}` : title}
      aria-selected={selected}
      aria-disabled={disabled}
      disabled={disabled || !onPress}
      onPress={onPress}
      ripple={rippleOf(theme, undefined, "strong")}
      style={({ pressed }) => [
        styles.row,
        innerRing,
        {
          gap: typeof row?.gap === "number" ? row.gap : 11,
          minHeight: row?.h ?? (ios ? 48 : 56),
          borderRadius: typeof row?.radius === "number" ? row.radius : ios ? 12 : 8,
        },
        pressed && ios && { backgroundColor: color.fill },
      ]}
    >
      {icon ? (
        <View style={faded}>
          <IconBadge {...BADGE_TILES.projectMenu} tone={props.iconTone ?? "subtle"} icon={icon} />
        </View>
      ) : null}
      <View style={styles.texts}>
        <Text
          numberOfLines={1}
          style={[
            styles.title,
            { color: color.textHeading },
            textStyle(parts.title?.text, theme),
            faded,
          ]}
        >
          {title}
        </Text>
        {sub ? (
          <Text
            numberOfLines={props.subLines ?? 1}
            style={[styles.sub, { color: color.textTertiary }, textStyle(parts.sub?.text, theme)]}
          >
            {sub}
          </Text>
        ) : null}
      </View>
      {props.trailing}
      {selected ? <Icon name="check" size={17} color={color.accentText} /> : null}
      {props.chevron ? <Chevron /> : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: "row",
    alignItems: "center",
    paddingVertical: 7,
    paddingLeft: 8,
    paddingRight: 10,
  },
  texts: { flex: 1, gap: 1 },
  title: { fontSize: 15.5 },
  sub: { fontSize: 12.5 },
  faded: { opacity: 0.45 },
});
