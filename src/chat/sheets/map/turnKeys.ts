import type { ViewProps } from "react-native";

/** Props for a slider that the keyboard moves by so many steps at a time. Phones have no such keys. */
export const turnKeys = (_move: (steps: number) => void): ViewProps => ({});
