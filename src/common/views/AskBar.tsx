import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { boxStyle, Input, pick, useSpec, useTheme } from "@/design";
import { keepFocus } from "./keepFocus";

export type AskBarProps = {
  label: string;
  placeholder: string;
  text: string;
  onChange: (text: string) => void;
  /** From this height on the text scrolls. */
  maxHeight: number;
  /** The key that sends or stops. */
  children: ReactNode;
};

/** A field for questions, with its key: smaller than a chat's composer, and in its look. */
export function AskBar({ label, placeholder, text, onChange, maxHeight, children }: AskBarProps) {
  const theme = useTheme();
  const [focused, setFocused] = useState(false);
  const { root, parts } = pick(useSpec("composer"), "idle");
  const borderColor = focused && theme.skin === "android" ? theme.color.accent : "transparent";
  return (
    <View style={[styles.bar, boxStyle(root, theme), { borderColor }]}>
      <Input
        look={parts.input?.text}
        multiline
        aria-label={label}
        placeholder={placeholder}
        value={text}
        onChangeText={onChange}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={[styles.input, { maxHeight }]}
      />
      <View style={styles.key} {...keepFocus}>
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: "row", alignItems: "flex-end", gap: 8, borderWidth: 1 },
  key: { height: 48, justifyContent: "center" },
  input: {
    flex: 1,
    minHeight: 44,
    paddingVertical: 10,
    paddingHorizontal: 8,
    textAlignVertical: "top",
  },
});
