import { useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { pick, side, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useLargeLetters } from "../../theme/largeLetters";
import { useTheme } from "../../theme/useTheme";
import { Input, type InputProps } from "./Input";

export type FieldRowProps = {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  secureTextEntry?: boolean;
  inputMode?: InputProps["inputMode"];
  /** Without capitals, correction and spelling, which would spoil an address. */
  literal?: boolean;
};

/** For an input whose text is taken to the letter. */
export const LITERAL = { autoCapitalize: "none", autoCorrect: false, spellCheck: false } as const;

/** A list row whose value is typed. */
export function FieldRow({ label, value, onChangeText, literal, ...props }: FieldRowProps) {
  const theme = useTheme();
  const [focused, setFocused] = useState(false);
  const large = useLargeLetters();
  const { root, parts } = pick(useSpec("text-field"), focused ? "focused" : "default");
  const row = pick(useSpec("list-row")).root;
  const padding = root.padding ?? row.padding;
  return (
    <View
      style={[
        styles.row,
        {
          minHeight: root.h ?? row.h,
          paddingRight: side(padding, 1),
          paddingLeft: side(padding, 3),
          gap: typeof root.gap === "number" ? root.gap : undefined,
        },
      ]}
    >
      <Text
        aria-hidden
        numberOfLines={large ? undefined : 1}
        style={[styles.label, large && styles.lines, textStyle(parts.label?.text, theme)]}
      >
        {label}
      </Text>
      <Input
        {...props}
        {...(literal && LITERAL)}
        look={parts.input?.text}
        aria-label={label}
        value={value}
        onChangeText={onChangeText}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={[
          styles.input,
          // The padding is the input's, so that a press anywhere in the row's height focuses it.
          { paddingTop: side(padding, 0), paddingBottom: side(padding, 2) },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  label: { flexShrink: 1 },
  lines: { paddingVertical: 8 },
  // A long label gives way before there is no room left to type.
  input: { flex: 1, minWidth: "40%", alignSelf: "stretch", textAlign: "right" },
});
