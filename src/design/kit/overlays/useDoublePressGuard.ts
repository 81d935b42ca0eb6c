import { useEffect, useState } from "react";
import type { ViewStyle } from "react-native";

/** The taps of a double press are no further apart, and nobody aims at what has just opened any sooner. */
const DOUBLE_PRESS_MS = 300;

const UNTOUCHABLE: ViewStyle = { pointerEvents: "none" };

/**
 * A style for what comes up under the finger, and maybe a while after the press. It keeps presses away
 * for a moment, which begins anew with each `occasion`: they were meant for what was there before. Keys
 * and screen readers act on what has the focus, and need no pause.
 *
 * Give the view `collapsable={false}` too. A phone would else build it anew when the style goes, and a
 * field in it would lose the focus.
 */
export function useDoublePressGuard(
  ms = DOUBLE_PRESS_MS,
  occasion?: unknown,
): ViewStyle | undefined {
  const [over, end] = useState<{ occasion: unknown }>();
  useEffect(() => {
    const timer = setTimeout(end, ms, { occasion });
    return () => clearTimeout(timer);
  }, [ms, occasion]);
  return over && over.occasion === occasion ? undefined : UNTOUCHABLE;
}
