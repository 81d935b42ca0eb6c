import { useEffect, useState } from "react";
import { Keyboard } from "react-native";

export function useKeyboardShown(): boolean {
  const [shown, setShown] = useState(false);
  useEffect(() => {
    // An iPhone says so before it happens, and what changes then moves along with the keyboard.
    const subscriptions = [
      Keyboard.addListener("keyboardWillShow", () => setShown(true)),
      Keyboard.addListener("keyboardDidShow", () => setShown(true)),
      Keyboard.addListener("keyboardWillHide", () => setShown(false)),
      Keyboard.addListener("keyboardDidHide", () => setShown(false)),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, []);
  return shown;
}
