import { StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, textStyle, useSpec, useTheme } from "@/design";
import { oneLine } from "./oneLine";

export type MonoChipProps = {
  children: string;
  flexShrink?: number;
  /** Wraps onto more lines instead of being truncated. */
  whole?: boolean;
};

/** A path or a command. */
export function MonoChip({ children, flexShrink = 1, whole }: MonoChipProps) {
  const theme = useTheme();
  const { chip } = pick(useSpec("run-tools")).parts;
  return (
    <View style={[styles.chip, boxStyle(chip, theme), { flexShrink }]}>
      <Text numberOfLines={whole ? undefined : 1} style={textStyle(chip?.text, theme)}>
        {whole ? children : oneLine(children)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ chip: { minWidth: 0 } });
