import { StyleSheet, Text, View } from "react-native";
import { useTheme } from "../../theme/useTheme";

export type PlaceholderProps = {
  title: string;
  /** When the page is to be built. */
  milestone: string;
  /** What it is to show. */
  scenes?: string;
};

/** Stands in for a page that is not built yet. Only developers see it. */
export function Placeholder({ title, milestone, scenes }: PlaceholderProps) {
  const { color, type, font, radius } = useTheme();
  return (
    <View
      style={[
        styles.card,
        {
          borderRadius: radius.md,
          borderColor: color.separator,
          backgroundColor: color.accentSubtle,
        },
      ]}
    >
      <Text style={[type.rowTitle, styles.title, { color: color.textHeading }]}>{title}</Text>
      <Text style={{ fontSize: font.small, color: color.textSecondary }}>
        {`占位 · ${milestone} 按设计稿实现${scenes ? `（场景：${scenes}）` : ""}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: 14, gap: 4, borderWidth: StyleSheet.hairlineWidth },
  title: { fontWeight: "600" },
});
