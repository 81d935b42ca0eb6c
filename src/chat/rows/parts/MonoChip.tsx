import { StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, textStyle, useSpec, useTheme } from "@/design";
import { oneLine } from "./oneLine";

/** A path or a command. */
export function MonoChip({ children, flexShrink = 1 }: { children: string; flexShrink?: number }) {
  const theme = useTheme();
  const { chip } = pick(useSpec("run-tools")).parts;
  return (
    <View style={[styles.chip, boxStyle(chip, theme), { flexShrink }]}>
      <Text numberOfLines={1} style={textStyle(chip?.text, theme)}>
        {oneLine(children)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ chip: { minWidth: 0 } });
