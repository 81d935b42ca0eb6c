import { StyleSheet, Text, View } from "react-native";
import {
  boxStyle,
  Icon,
  type IconName,
  Pressable,
  pick,
  textStyle,
  useMetrics,
  useSpec,
  useTheme,
} from "@/design";

/** At the start of a row: which kind of thing it is. */
export function KindGlyph({ name, color }: { name: IconName; color?: string }) {
  const theme = useTheme();
  return <Icon name={name} size={18} color={color ?? theme.color.textPrimary} />;
}

/** The line of a list that has nothing to show. */
export function MutedRow({ title }: { title: string }) {
  const theme = useTheme();
  const { root, parts } = pick(useSpec("list-row"));
  return (
    <View
      style={[
        { minHeight: root.h, justifyContent: "center" },
        boxStyle({ padding: root.padding }, theme),
      ]}
    >
      <Text style={[textStyle(parts.title?.text, theme), { color: theme.color.textQuaternary }]}>
        {title}
      </Text>
    </View>
  );
}

type TrailingLinkProps = { title: string; onPress: () => void; tone?: "danger" };

/** A few words to press at the end of a row. */
export function TrailingLink({ title, onPress, tone }: TrailingLinkProps) {
  const { color } = useTheme();
  const { gap } = useMetrics();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      hitSlop={gap}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Text style={[styles.text, { color: tone ? color.dangerText : color.accentText }]}>
        {title}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 15 },
  pressed: { opacity: 0.6 },
});
