import { type Ref, use, useEffect, useRef, useState } from "react";
import { Platform, StyleSheet, TextInput, type TextInputProps } from "react-native";
import type { SpecText } from "../../spec/specBox";
import { textStyle } from "../../spec/styles";
import { useThemeSettings } from "../../theme/ThemeProvider";
import { useTheme } from "../../theme/useTheme";
import { browserStyle } from "../browserStyle";
import { GroupName } from "../buttons/namedGroupProps";
import { noteTyping } from "./typing";

export type InputProps = TextInputProps & {
  ref?: Ref<TextInput>;
  /** Text style and colour of the placeholder. */
  look?: SpecText;
};

/** What an iPhone's keyboard puts where it listens (React Native's issue 36521). Nobody has written that. */
const LISTENING = "\uFFFC";

/**
 * The base of every text input: React Native's, without its default padding and the focus outline.
 */
export function Input({ look, style, value, onChangeText, ...props }: InputProps) {
  const theme = useTheme();
  // The field keeps the keyboard's sign: a text without it would end the dictation.
  const [typed, setTyped] = useState(value);
  const shown = typed?.replaceAll(LISTENING, "") === value ? typed : value;
  // Another text ends that, or the sign would come back with the same words, as of a message to be edited.
  if (typed !== shown) setTyped(shown);
  const { wrote, measured } = useMeasuredAnew(shown, props.multiline);
  const { accentText, textQuaternary } = theme.color;
  return (
    <TextInput
      placeholderTextColor={theme.resolve(look?.placeholder) ?? textQuaternary}
      cursorColor={accentText}
      accessibilityHint={use(GroupName)}
      {...props}
      value={shown}
      onChangeText={(text) => {
        noteTyping();
        wrote(text);
        setTyped(text);
        onChangeText?.(text.replaceAll(LISTENING, ""));
      }}
      style={[
        styles.input,
        measured,
        props.multiline && styles.growing,
        browserStyle({ caretColor: accentText }),
        textStyle(look, theme),
        style,
      ]}
    />
  );
}

/**
 * An iPhone measures a field of several lines by the text that it showed before, unless the new one was
 * typed: emptied, it would stay as high as it was (React Native's issue 55059). It doesn't measure one at
 * all when only the phone's letters have changed (issue 52895). Any change of its style has it measured
 * again, so here the least width changes by next to nothing.
 */
function useMeasuredAnew(value: string | undefined, multiline = false) {
  const written = useRef(value);
  const [again, setAgain] = useState(false);
  const { fontScale } = useThemeSettings();
  useEffect(() => {
    if (Platform.OS !== "ios" || !multiline || value === written.current) return;
    written.current = value;
    setAgain((was) => !was);
  }, [value, multiline]);
  const wrote = (text: string) => {
    written.current = text;
  };
  const minWidth = (again ? 0.002 : 0.001) * fontScale;
  return { wrote, measured: Platform.OS === "ios" && { minWidth } };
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
