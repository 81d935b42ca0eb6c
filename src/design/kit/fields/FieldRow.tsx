import { useRef, useState } from "react";
import { StyleSheet, Text, type TextInput, View } from "react-native";
import { pick, side, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useLargeLetters } from "../../theme/largeLetters";
import { useTheme } from "../../theme/useTheme";
import { Input, type InputProps } from "./Input";
import { keepsFocus } from "./keepsFocus";

export type FieldRowProps = {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  /** The user has gone on from the field. One whose window loses the focus keeps it. */
  onLeave?: () => void;
  placeholder?: string;
  secureTextEntry?: boolean;
  inputMode?: InputProps["inputMode"];
  /** Without capitals, correction and spelling, which would spoil an address. */
  literal?: boolean;
};

/** For an input whose text is taken to the letter. */
export const LITERAL = { autoCapitalize: "none", autoCorrect: false, spellCheck: false } as const;

/** A list row whose value is typed. */
export function FieldRow(fieldProps: FieldRowProps) {
  const { label, value, onChangeText, onLeave, literal, ...props } = fieldProps;
  const theme = useTheme();
  const input = useRef<TextInput>(null);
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
        ref={input}
        {...props}
        {...(literal && LITERAL)}
        look={parts.input?.text}
        aria-label={label}
        value={value}
        onChangeText={onChangeText}
        onFocus={() => setFocused(true)}
        onBlur={() => {
          setFocused(false);
          if (!keepsFocus(input.current)) onLeave?.();
        }}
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
