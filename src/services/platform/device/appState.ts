/*
 * Reads React Native's `AppState` on demand or reports its changes, until the function that
 * `onChange` returns is called.
 */
import { AppState } from "react-native";
import type { AppStateSource } from "../realtimeLifecycle";

export const appState: AppStateSource = {
  current: () => AppState.currentState,
  onChange(listener) {
    const subscription = AppState.addEventListener("change", listener);
    return () => subscription.remove();
  },
};
