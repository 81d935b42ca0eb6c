import { StyleSheet, Text } from "react-native";
import { Pressable, useMetrics, useTheme } from "@/design";

type TrailingLinkProps = { title: string; onPress: () => void; tone?: "danger" };

/** A few words to press at the end of a row. */
export function TrailingLink({ title, onPress, tone }: TrailingLinkProps) {
  const { color } = useTheme();
  const { gap } = useMetrics();
  return (
    <Pressable role="button" onPress={onPress} hitSlop={gap}>
      <Text style={[styles.text, { color: tone ? color.dangerText : color.accentText }]}>
        {title}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({ text: { fontSize: 15 } });
