import { Text, View } from "react-native";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { LARGE_LETTERS } from "../../theme/largeLetters";
import { needsTagColors } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";

export type NeedsTagProps = { label: string; tone?: "danger" };

/** The tag on a session that needs the user's attention. */
export function NeedsTag({ label, tone }: NeedsTagProps) {
  const theme = useTheme();
  const { root } = pick(useSpec("status"), "needs");
  const { fg, bg } = needsTagColors(theme, tone);
  return (
    <View
      style={[
        boxStyle(root, theme, { size: "h" }),
        { justifyContent: "center", backgroundColor: bg },
      ]}
    >
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={LARGE_LETTERS}
        style={[textStyle(root.text, theme), { color: fg }]}
      >
        {label}
      </Text>
    </View>
  );
}
