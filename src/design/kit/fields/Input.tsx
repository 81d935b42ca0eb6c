import type { Ref } from "react";
import { StyleSheet, TextInput, type TextInputProps } from "react-native";
import type { SpecText } from "../../spec/specBox";
import { textStyle } from "../../spec/styles";
import { useTheme } from "../../theme/useTheme";
import { browserStyle } from "../browserStyle";

export type InputProps = TextInputProps & {
  ref?: Ref<TextInput>;
  /** Text style and colour of the placeholder. */
  look?: SpecText;
};

/** Every text input of the app: the platform's, without the space and the frame that it adds. */
export function Input({ look, style, ...props }: InputProps) {
  const theme = useTheme();
  const { accent, textQuaternary } = theme.color;
  return (
    <TextInput
      placeholderTextColor={theme.resolve(look?.placeholder) ?? textQuaternary}
      cursorColor={accent}
      {...props}
      style={[
        styles.input,
        props.multiline && styles.growing,
        browserStyle({ caretColor: accent }),
        textStyle(look, theme),
        style,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  // The caret shows where the text goes; a frame around it would only say it again.
  input: { padding: 0, minWidth: 0, ...browserStyle({ outlineStyle: "none" }) },
  // Phones do so by themselves.
  growing: browserStyle({ fieldSizing: "content" }),
});
