import { StyleSheet, View } from "react-native";
import { Spinner } from "@/design";
import { useLate } from "./useLate";

/**
 * A spinner in the middle of what is still empty. It appears after a delay, so that a quick load
 * shows none.
 */
export function LateSpinner() {
  const late = useLate();
  return late ? (
    <View style={styles.place}>
      <Spinner />
    </View>
  ) : null;
}

const styles = StyleSheet.create({
  place: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    justifyContent: "center",
    pointerEvents: "none",
  },
});
