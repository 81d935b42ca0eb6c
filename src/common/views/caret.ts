import type { TextInput } from "react-native";

/** A phone's field scrolls to where its caret is. */
export const showEnd = (input: TextInput, text: string): void =>
  input.setSelection(text.length, text.length);

export const putCaret = (input: TextInput, start: number, end: number): void =>
  input.setSelection(start, end);
