import { StyleSheet } from "react-native";
import { browserStyle } from "./browserStyle";

/** What every text input of the kit starts from: it fills its row and adds no space of its own. */
export const inputStyles = StyleSheet.create({
  input: {
    flex: 1,
    minWidth: 0,
    padding: 0,
    // The caret shows where the text goes.
    ...browserStyle({ outlineStyle: "none" }),
  },
  /** Grows with its text, as on phones. */
  growing: browserStyle({ fieldSizing: "content" }),
});
