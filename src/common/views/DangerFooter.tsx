import { StyleSheet, Text, View } from "react-native";
import { Button, useMetrics, useTheme } from "@/design";

type DangerFooterProps = { title: string; onPress: () => void; note?: string };

/** What can't be undone, at the foot of the page however short that is. */
export function DangerFooter({ title, onPress, note }: DangerFooterProps) {
  const { color } = useTheme();
  const { pageX, gap, sectionY } = useMetrics();
  return (
    <View style={[styles.foot, { gap, paddingHorizontal: pageX, paddingTop: sectionY }]}>
      <Button variant="danger" title={title} onPress={onPress} />
      {note ? <Text style={[styles.note, { color: color.textTertiary }]}>{note}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  foot: { flexGrow: 1, justifyContent: "flex-end", alignItems: "center" },
  note: { fontSize: 12.5, lineHeight: 18, textAlign: "center" },
});
