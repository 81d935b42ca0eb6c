import { StyleSheet, Text, View } from "react-native";
import type { SessionItem } from "@/data/feed/sessionItems";
import { boxStyle, Icon, Pressable, rippleOf, useShellSpec, useTheme } from "@/design";
import { FoldedStatus } from "./FoldedStatus";

export type FoldHeaderProps = {
  label: string;
  open: boolean;
  toggle: () => void;
  items: readonly SessionItem[];
};

/** The head of a section, which folds it. */
export function FoldHeader({ label, open, toggle, items }: FoldHeaderProps) {
  const theme = useTheme();
  const { sec } = useShellSpec();
  return (
    <Pressable
      role="button"
      aria-expanded={open}
      onPress={toggle}
      ripple={rippleOf(theme, undefined, "strong")}
      style={[
        styles.row,
        { minHeight: sec.h, gap: sec.gap },
        boxStyle({ padding: sec.padding }, theme),
      ]}
    >
      <Text
        numberOfLines={1}
        style={[
          styles.label,
          { fontSize: sec.size, fontWeight: sec.weight, color: theme.color.textHeading },
        ]}
      >
        {label}
      </Text>
      <View style={open && styles.turned}>
        <Icon name="chevron" size={sec.chevron} color={theme.color.textTertiary} />
      </View>
      {open ? null : <FoldedStatus items={items} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  label: { flexShrink: 1 },
  turned: { transform: [{ rotate: "90deg" }] },
});
