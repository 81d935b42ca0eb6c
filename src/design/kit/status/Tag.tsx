import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { LARGE_LETTERS } from "../../theme/largeLetters";
import { needsTagColors } from "../../theme/skinLooks";
import type { Theme } from "../../theme/theme";
import { useTheme } from "../../theme/useTheme";

export type TagTone = "accent" | "ok" | "warn" | "danger" | "neutral";

export type TagProps = { label: string; tone?: TagTone; icon?: ReactNode };

/** A short status label beside a title or value. */
export function Tag({ label, tone = "accent", icon }: TagProps) {
  const theme = useTheme();
  const { root } = pick(useSpec("status"), "needs");
  const { fg, bg } = tagColors(theme, tone);
  return (
    <View style={styles.place}>
      <View style={[styles.tag, boxStyle(root, theme, { size: "h" }), { backgroundColor: bg }]}>
        {icon}
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={LARGE_LETTERS}
          style={[styles.label, textStyle(root.text, theme), { color: fg }]}
        >
          {label}
        </Text>
      </View>
    </View>
  );
}

/** A tone's colours, also for an icon inside the tag. */
export function tagColors(theme: Theme, tone: TagTone): { fg: string; bg: string } {
  const { color } = theme;
  switch (tone) {
    case "ok":
      return { fg: color.successText, bg: color.successBg };
    case "warn":
      return { fg: color.warningText, bg: color.warningBg };
    case "danger":
      return { fg: color.dangerText, bg: color.dangerBg };
    case "neutral":
      return { fg: color.textSecondary, bg: color.fill };
    default:
      return needsTagColors(theme);
  }
}

const styles = StyleSheet.create({
  // In a column the tag keeps its own width; in a row it is centred vertically.
  place: { flexDirection: "row", alignItems: "center", maxWidth: "100%" },
  tag: { flexDirection: "row", alignItems: "center", flexShrink: 1, gap: 3 },
  label: { flexShrink: 1 },
});
