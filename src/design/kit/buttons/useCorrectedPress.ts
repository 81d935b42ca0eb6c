import { useLayoutEffect, useRef } from "react";
import { type GestureResponderEvent, Keyboard, Platform } from "react-native";
import type { PressableProps } from "./pressableProps";

/** How long an iPhone may take to tell of a correction. */
const CORRECTED_MS = 50;

/**
 * The `onPress` of a control that may take what was typed. On an iPhone a press accepts the correction that
 * the keyboard offers for the last word, but React Native tells of the new text only after the press (its
 * issue 27019). So while the keyboard is open, the handler is called a moment later, and it is the one that
 * knows the new text.
 */
export function useCorrectedPress({
  onPress,
  "aria-label": label,
}: Pick<PressableProps, "onPress" | "aria-label">): PressableProps["onPress"] {
  const newest = useRef({ onPress, label });
  const waits = useRef(false);
  useLayoutEffect(() => {
    newest.current = { onPress, label };
  }, [onPress, label]);
  if (Platform.OS !== "ios" || !onPress) return onPress;
  return (event: GestureResponderEvent) => {
    if (waits.current) return;
    if (!Keyboard.isVisible()) return onPress(event);
    waits.current = true;
    setTimeout(() => {
      waits.current = false;
      const now = newest.current;
      // Another control may have taken its place, as Stop takes that of Send.
      const press = now.label === label ? now.onPress : onPress;
      press?.(event);
    }, CORRECTED_MS);
  };
}
