import { type Ref, use } from "react";
import { StyleSheet, TextInput, type TextInputProps } from "react-native";
import type { SpecText } from "../../spec/specBox";
import { textStyle } from "../../spec/styles";
import { useTheme } from "../../theme/useTheme";
import { browserStyle } from "../browserStyle";
import { GroupName } from "../buttons/namedGroupProps";

export type InputProps = TextInputProps & {
  ref?: Ref<TextInput>;
  /** Text style and colour of the placeholder. */
  look?: SpecText;
};

/**
 * The base of every text input: React Native's, without its default padding and the focus outline.
 */
export function Input({ look, style, ...props }: InputProps) {
  const theme = useTheme();
  const { accentText, textQuaternary } = theme.color;
  return (
    <TextInput
      placeholderTextColor={theme.resolve(look?.placeholder) ?? textQuaternary}
      cursorColor={accentText}
      accessibilityHint={use(GroupName)}
      {...props}
      style={[
        styles.input,
        props.multiline && styles.growing,
        browserStyle({ caretColor: accentText }),
        textStyle(look, theme),
        style,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  // The caret already shows the focus, so the browser's outline is left out. What is too long for a
  // single line ends in "…" until somebody types there.
  input: {
    padding: 0,
    minWidth: 0,
    ...browserStyle({ outlineStyle: "none", textOverflow: "ellipsis" }),
  },
  // Grows with its text, as a multiline input does by default on phones.
  growing: browserStyle({ fieldSizing: "content" }),
});
