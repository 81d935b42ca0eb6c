import { StyleSheet, Text } from "react-native";
import { pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";

/** Names the rows below it in a `PickerCard`. */
export function PickerLabel({ children }: { children: string }) {
  const theme = useTheme();
  const { label } = pick(useSpec("picker"), "project").parts;
  return (
    <Text
      style={[styles.label, { color: theme.color.textTertiary }, textStyle(label?.text, theme)]}
    >
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  label: { paddingTop: 12, paddingBottom: 4, paddingHorizontal: 10, fontSize: 12 },
});
