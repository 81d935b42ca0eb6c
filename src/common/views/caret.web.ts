import type { TextInput } from "react-native";

const elementOf = (input: TextInput) => input as unknown as HTMLTextAreaElement;

export function showEnd(input: TextInput, _text: string): void {
  const field = elementOf(input);
  field.scrollTop = field.scrollHeight;
}

export const putCaret = (input: TextInput, start: number, end: number): void =>
  elementOf(input).setSelectionRange(start, end);
