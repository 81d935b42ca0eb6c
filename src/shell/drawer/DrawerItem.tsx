import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import {
  Icon,
  type IconName,
  isIconName,
  Pressable,
  rippleOf,
  SplitLine,
  useLargeLetters,
  useShellSpec,
  useTheme,
} from "@/design";

type DrawerItemProps = {
  icon: IconName;
  label: string;
  onPress: () => void;
  selected?: boolean;
  /** One of the recent sessions: quieter than the entries above them. */
  recent?: boolean;
  /** A count or a mark at the end. */
  children?: ReactNode;
};

export function DrawerItem(props: DrawerItemProps) {
  const { icon, label, onPress, selected = false, recent = false, children } = props;
  const theme = useTheme();
  const { color, skin } = theme;
  const { drItem, drRecent } = useShellSpec();
  const look = recent ? drRecent : drItem;
  const filled = `${icon}-fill`;
  const large = useLargeLetters();
  const highlight = theme.m3?.secondary ?? color.fill;
  return (
    <Pressable
      role="button"
      aria-selected={selected}
      onPress={onPress}
      ripple={rippleOf(theme, undefined, "strong")}
      style={({ pressed }) => [
        styles.item,
        {
          minHeight: look.h,
          paddingHorizontal: drItem.px,
          borderRadius: drItem.radius,
          gap: drItem.gap,
        },
        (selected || (pressed && skin === "ios")) && { backgroundColor: highlight },
      ]}
    >
      <View style={[styles.icon, { width: drItem.iconSlot }]}>
        <Icon
          name={selected && !recent && isIconName(filled) ? filled : icon}
          size={look.icon}
          color={recent ? color.textTertiary : color.textSecondary}
        />
      </View>
      <SplitLine
        start={
          <Text
            numberOfLines={large ? 2 : 1}
            style={[
              { fontSize: look.size, fontWeight: look.weight, color: color.textPrimary },
              recent && { color: color.textSecondary },
              selected && (recent || skin === "android") && { color: color.textHeading },
            ]}
          >
            {label}
          </Text>
        }
      >
        {children}
      </SplitLine>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  item: { flexDirection: "row", alignItems: "center", paddingVertical: 4, overflow: "hidden" },
  icon: { alignItems: "center" },
});
