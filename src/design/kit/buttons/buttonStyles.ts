/*
 * Lays a button out as a centred row, whose label may shrink below its text's own width.
 */
import { StyleSheet } from "react-native";

export const buttonStyles = StyleSheet.create({
  button: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    overflow: "hidden",
    maxWidth: "100%",
  },
  block: { alignSelf: "stretch" },
  label: { flexShrink: 1, minWidth: 0 },
});
