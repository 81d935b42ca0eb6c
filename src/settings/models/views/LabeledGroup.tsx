/*
 * Draws a group of rows under a heading of its own, with an optional mark before the text. Spacing
 * and letters come from the "card" variant of the "list-group" spec, while the rows and the footer
 * go into a bare `Group` that gets no label.
 */
import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { boxStyle, Group, pick, textStyle, useSpec, useTheme } from "@/design";

type LabeledGroupProps = {
  label: string;
  /** Before the label. */
  mark?: ReactNode;
  footer?: ReactNode;
  children: ReactNode;
};

/** A group of rows whose label may have a mark. */
export function LabeledGroup({ label, mark, footer, children }: LabeledGroupProps) {
  const theme = useTheme();
  const { root, parts } = pick(useSpec("list-group"), "card");
  return (
    <View style={boxStyle(root, theme, { margin: true, padding: true })}>
      <View style={[styles.label, boxStyle(parts.label, theme)]}>
        {mark}
        <Text
          role="heading"
          aria-level={2}
          numberOfLines={1}
          style={[styles.text, textStyle(parts.label?.text, theme)]}
        >
          {label}
        </Text>
      </View>
      <Group bare footer={footer}>
        {children}
      </Group>
    </View>
  );
}

/**
 * Without `flexShrink` a long label would keep its full width and run out of the row instead of
 * being cut to one line.
 */
const styles = StyleSheet.create({
  label: { flexDirection: "row", alignItems: "center", gap: 6 },
  text: { flexShrink: 1 },
});
