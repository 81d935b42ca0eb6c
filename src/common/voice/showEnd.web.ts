import type { TextInput } from "react-native";

export function showEnd(input: TextInput, _text: string): void {
  const field = input as unknown as HTMLElement;
  field.scrollTop = field.scrollHeight;
}
