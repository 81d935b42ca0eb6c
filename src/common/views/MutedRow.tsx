import { Text, View } from "react-native";
import { boxStyle, pick, textStyle, useSpec, useTheme } from "@/design";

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
