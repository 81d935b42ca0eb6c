import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { BalancedText, boxStyle, pick, textStyle, useSpec, useTheme } from "@/design";

/** Under a message that hasn't reached the agent: where it is, and what can be done. */
export function TailCaption({ children, wordsOnly }: { children: ReactNode; wordsOnly?: boolean }) {
  const theme = useTheme();
  const { caption } = pick(useSpec("queued")).parts;
  return (
    <View
      style={[
        styles.line,
        // Its margin makes up for the touch area of what can be pressed at the end.
        boxStyle(caption, theme, { margin: !wordsOnly }),
        wordsOnly && styles.words,
        { minHeight: caption?.h },
      ]}
    >
      {children}
    </View>
  );
}

export function CapText({ children, tone }: { children: string; tone?: "danger" }) {
  const theme = useTheme();
  const { caption } = pick(useSpec("queued")).parts;
  const { dangerText, textTertiary } = theme.color;
  return (
    <BalancedText
      style={[
        styles.text,
        tone && styles.reason,
        textStyle(caption?.text, theme),
        { color: tone ? dangerText : textTertiary },
      ]}
    >
      {children}
    </BalancedText>
  );
}

const styles = StyleSheet.create({
  // What can be done goes below a reason that leaves no room for it.
  line: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "flex-end",
  },
  words: { marginRight: 4 },
  text: { flexShrink: 1, paddingVertical: 4, textAlign: "right" },
  // On a line of its own it ends where the words below it do.
  reason: { marginRight: 8 },
});
