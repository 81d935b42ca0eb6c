import type { TextStyle } from "react-native";

/** Phones give a line the height of the text around, whatever stands in it. */
export const codeLine: TextStyle = {};
