import { useEffect, useState } from "react";
import type { ViewStyle } from "react-native";

/** The taps of a double press are no further apart, and nobody aims at what has just opened any sooner. */
const DOUBLE_PRESS_MS = 300;

const UNTOUCHABLE: ViewStyle = { pointerEvents: "none" };

/**
 * A style for what comes up under the finger, and maybe a while after the press. It keeps presses away
 * for a moment: they were meant for what was there before. Keys and screen readers act on what has the
 * focus, and need no pause. Where a press has consequences, `ms` is the time that it takes to read what
 * came up: an unsteady hand presses again after half a second.
 *
 * Give the view `collapsable={false}` too. A phone would else build it anew when the style goes, and a
 * field in it would lose the focus.
 */
export function useDoublePressGuard(ms = DOUBLE_PRESS_MS): ViewStyle | undefined {
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setOver, ms, true);
    return () => clearTimeout(timer);
  }, [ms]);
  return isOver ? undefined : UNTOUCHABLE;
}
