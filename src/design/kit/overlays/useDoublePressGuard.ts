import { useEffect, useState } from "react";
import type { ViewStyle } from "react-native";

/** The taps of a double press are no further apart, and nobody aims at what has just opened any sooner. */
const DOUBLE_PRESS_MS = 300;

const UNTOUCHABLE: ViewStyle = { pointerEvents: "none" };

/**
 * A style for what opens under the finger, and maybe a while after the press. It keeps presses away for
 * a moment: they were meant for what was there before.
 */
export function useDoublePressGuard(): ViewStyle | undefined {
  const [over, end] = useState(false);
  useEffect(() => {
    const timer = setTimeout(end, DOUBLE_PRESS_MS, true);
    return () => clearTimeout(timer);
  }, []);
  return over ? undefined : UNTOUCHABLE;
}
