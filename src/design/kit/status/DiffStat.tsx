import { StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { LARGE_LETTERS } from "../../theme/largeLetters";
import { useTheme } from "../../theme/useTheme";

const MINUS = "\u2212";

/** Added and deleted lines. */
export function DiffStat({ add = 0, del = 0 }: { add?: number; del?: number }) {
  const theme = useTheme();
  const { root, parts } = pick(useSpec("status"), "diffstat");
  if (!add && !del) return null;
  return (
    <View style={[styles.row, boxStyle(root, theme)]}>
      <Text
        maxFontSizeMultiplier={LARGE_LETTERS}
        style={textStyle(parts.add?.text, theme)}
      >{`+${add}`}</Text>
      <Text
        maxFontSizeMultiplier={LARGE_LETTERS}
        style={[textStyle(parts.del?.text, theme), { opacity: parts.del?.opacity }]}
      >
        {MINUS + del}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center" } });
