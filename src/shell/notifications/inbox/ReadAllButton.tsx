import { StyleSheet, Text } from "react-native";
import { Icon, Pressable, touchSlop, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

const HEIGHT = 36;

type ReadAllButtonProps = { disabled: boolean; onPress: () => void };

export function ReadAllButton({ disabled, onPress }: ReadAllButtonProps) {
  const theme = useTheme();
  const { color, type } = theme;
  const { t } = useT();
  return (
    <Pressable
      role="button"
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      hitSlop={touchSlop(theme, { h: HEIGHT })}
      style={({ pressed }) => [styles.button, (disabled || pressed) && styles.faded]}
    >
      <Icon name="check" size={18} color={color.accentText} />
      <Text numberOfLines={1} style={[type.body, styles.label, { color: color.accentText }]}>
        {t("Mark all read")}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { flexDirection: "row", alignItems: "center", gap: 6, minHeight: HEIGHT, flexShrink: 1 },
  faded: { opacity: 0.4 },
  label: { fontWeight: "500", flexShrink: 1 },
});
