import { Alert } from "react-native";

/** Asks yes or no in a dialog of the system's. */
export function confirm(message: string): Promise<boolean> {
  return new Promise((resolve) => {
    Alert.alert("", message, [
      { text: "Cancel", style: "cancel", onPress: () => resolve(false) },
      { text: "OK", onPress: () => resolve(true) },
    ]);
  });
}
