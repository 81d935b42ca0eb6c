import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Spinner } from "@/design";

const DELAY_MS = 500;

/**
 * A spinner in the middle of what is still empty. It appears after a delay, so that a quick load
 * shows none.
 */
export function LateSpinner() {
  const [late, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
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
