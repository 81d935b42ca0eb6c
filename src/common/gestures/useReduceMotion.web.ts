import { useSyncExternalStore } from "react";

// Not react-native-web's `AccessibilityInfo`: it tells listeners apart by their source text.
const setting = window.matchMedia?.("(prefers-reduced-motion: reduce)");

const subscribe = (listener: () => void) => {
  setting?.addEventListener("change", listener);
  return () => setting?.removeEventListener("change", listener);
};

const isReduced = () => setting?.matches ?? false;

/** Whether the browser is set to move as little as possible. */
export const useReduceMotion = (): boolean => useSyncExternalStore(subscribe, isReduced);
