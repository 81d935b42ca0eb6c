import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, textStyle, useSpec, useTheme, wrappedText } from "@/design";

export type SysLineProps = {
  children: ReactNode;
  tone?: "warn";
  icon?: ReactNode;
  /** How many lines there may be; what is longer ends in "…". */
  lines?: number;
  /** Shown right after the text, even when that is truncated. */
  end?: string;
};

/** What happened to the session beside the conversation: a line of text between two rules. */
export function SysLine({ children, tone, icon, lines, end }: SysLineProps) {
  const theme = useTheme();
  const { color } = theme;
  const { root, parts } = pick(useSpec("sys-line"));
  const { label } = parts;
  const text = [
    styles.text,
    lines !== 1 && wrappedText,
    textStyle(label?.text, theme),
    { color: tone === "warn" ? color.warningText : color.textTertiary },
  ];
  const gap = typeof label?.gap === "number" ? label.gap : 0;
  const rule = [styles.rule, { height: parts.rule?.height, backgroundColor: color.separator }];
  return (
    <View style={[styles.line, boxStyle(root, theme, { margin: true }), { minHeight: root.h }]}>
      <View style={rule} />
      <View style={[styles.label, boxStyle(label, theme), { maxWidth: label?.maxWidth }]}>
        {icon}
        <Text numberOfLines={lines} style={text}>
          {children}
        </Text>
        {end ? <Text style={[text, styles.end, { marginLeft: -gap }]}>{end}</Text> : null}
      </View>
      <View style={rule} />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center" },
  rule: { flexGrow: 1, flexBasis: 12 },
  label: { flexDirection: "row", alignItems: "center", flexShrink: 1 },
  // A single line is as high as the row all the same.
  text: { flexShrink: 1, paddingVertical: 8, textAlign: "center" },
  end: { flexShrink: 0 },
});
