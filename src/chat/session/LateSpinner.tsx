import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Spinner } from "@/design";

const DELAY_MS = 500;

/** In the middle of an empty chat. What is there in a moment needs no spinner. */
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
