import type { TextInput } from "react-native";

/** A browser tells an input so too when only the window loses the focus. */
export const keepsFocus = (input: TextInput | null): boolean =>
  input !== null && document.activeElement === (input as unknown);
