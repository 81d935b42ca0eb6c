import type { View } from "react-native";

export const focusReader = (_view: View | null): void => {};
