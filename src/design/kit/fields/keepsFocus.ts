import type { TextInput } from "react-native";

/** Whether an input has the focus still when it tells of its loss. */
export const keepsFocus = (_input: TextInput | null): boolean => false;
