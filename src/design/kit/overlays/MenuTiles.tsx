import { StyleSheet, Text, View } from "react-native";
import { Icon } from "../../icons/Icon";
import type { IconName } from "../../icons/iconSets";
import { pick, side } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";

export type MenuTile = { icon: IconName; label: string; onPress: () => void };

/** The most used actions of a `PopoverMenu`, side by side at its top. */
export function MenuTiles({ items }: { items: readonly MenuTile[] }) {
  const { color, type } = useTheme();
  const { item } = pick(useSpec("context-menu")).parts;
  return (
    <View style={[styles.row, { paddingHorizontal: (side(item?.padding, 1) ?? 20) / 2 }]}>
      {items.map(({ icon, label, onPress }) => (
        <Pressable
          key={label}
          role="menuitem"
          aria-label={label}
          onPress={onPress}
          style={({ pressed }) => [
            styles.tile,
            { backgroundColor: pressed ? color.fillHover : color.fill },
          ]}
        >
          <Icon name={icon} size={21} color={color.textPrimary} />
          <Text numberOfLines={1} style={[type.rowSub, { color: color.textPrimary }]}>
            {label}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 8, paddingBottom: 6 },
  tile: { flex: 1, alignItems: "center", gap: 4, paddingVertical: 10, borderRadius: 16 },
});
