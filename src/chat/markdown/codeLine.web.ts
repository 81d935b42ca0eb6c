import type { TextStyle } from "react-native";

/** Browsers make room for each size in a line, so one with code would be higher than the others. */
export const codeLine: TextStyle = { lineHeight: 0 };
