import { StyleSheet, Text, View } from "react-native";
import { UpDown } from "../../icons/glyphs";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useLargeLetters } from "../../theme/largeLetters";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";
import { rippleOf, touchSlop } from "../buttons/rippleOf";
import { SplitLine } from "../page/SplitLine";

export type SelectRowProps = {
  label: string;
  value: string;
  /** Opens the choice: a menu or a sheet. */
  onPress?: () => void;
};

export function SelectRow({ label, value, onPress }: SelectRowProps) {
  const theme = useTheme();
  const { root, parts } = pick(useSpec("select-row"));
  const text = parts.value?.text;
  const large = useLargeLetters();
  const lines = large ? 2 : 1;
  return (
    <View style={[styles.row, boxStyle(root, theme), { minHeight: root.h }]}>
      <SplitLine
        start={
          <Text aria-hidden numberOfLines={lines} style={textStyle(parts.label?.text, theme)}>
            {label}
          </Text>
        }
      >
        <Pressable
          role="button"
          aria-label={`${label}: ${value}`}
          onPress={onPress}
          ripple={rippleOf(theme)}
          hitSlop={touchSlop(theme, { h: parts.trigger?.h })}
          style={({ pressed }) => [
            styles.trigger,
            !large && styles.beside,
            boxStyle(parts.trigger, theme, { size: "h" }),
            pressed && { backgroundColor: theme.color.fillSubtle },
          ]}
        >
          <Text numberOfLines={lines} style={[styles.value, textStyle(text, theme)]}>
            {value}
          </Text>
          <UpDown color={theme.resolve(text?.color)} />
        </Pressable>
      </SplitLine>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  trigger: { flexDirection: "row", alignItems: "center", maxWidth: "100%" },
  beside: { maxWidth: "62%" },
  value: { flexShrink: 1 },
});
