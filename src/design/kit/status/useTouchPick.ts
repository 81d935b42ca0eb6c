import { useRef } from "react";
import { type GestureResponderHandlers, type NativeTouchEvent, Platform } from "react-native";
import { touchPlace } from "./touchPlace";

type TouchPick = {
  picked: number | null;
  onPick: (index: number | null) => void;
  /** The part at a position, measured from the view's top left corner. */
  partAt: (x: number, y: number) => number;
};

type Touch = { start: NativeTouchEvent; before: number | null; last: number; moved: boolean };

/** From here on an iPhone takes a movement for a scroll. */
const SCROLL_FROM = 10;

/**
 * An iPhone's scroll view doesn't give way to what lies in it (`RCTScrollViewComponentView.mm`), so there
 * the page has followed a finger that moved mostly up or down.
 */
function hasScrolled(start: NativeTouchEvent, end: NativeTouchEvent): boolean {
  const down = Math.abs(end.pageY - start.pageY);
  return Platform.OS === "ios" && down > SCROLL_FROM && down > Math.abs(end.pageX - start.pageX);
}

/**
 * Responder props for a chart: a touch picks a part, and a tap on the picked one clears the pick. A
 * scroll that began on the chart leaves what was picked before.
 */
export function useTouchPick({ picked, onPick, partAt }: TouchPick): GestureResponderHandlers {
  const touch = useRef<Touch>(undefined);
  const touched = (start: NativeTouchEvent, now: NativeTouchEvent) => {
    const { x, y } = touchPlace(start, now);
    return partAt(x, y);
  };
  return {
    onStartShouldSetResponder: () => true,
    onResponderTerminationRequest: () => false,
    onResponderGrant({ nativeEvent: start }) {
      const last = touched(start, start);
      touch.current = { start, before: picked, last, moved: false };
      onPick(last);
      // With this and the refusal above, the phone's own scroll view doesn't take the finger over.
      return true;
    },
    onResponderMove({ nativeEvent }) {
      if (!touch.current) return;
      const last = touched(touch.current.start, nativeEvent);
      if (touch.current.last === last) return;
      touch.current = { ...touch.current, last, moved: true };
      onPick(last);
    },
    onResponderRelease({ nativeEvent }) {
      if (!touch.current) return;
      const { start, before, last, moved } = touch.current;
      touch.current = undefined;
      if (hasScrolled(start, nativeEvent)) onPick(before);
      else if (!moved && before === last) onPick(null);
    },
    onResponderTerminate() {
      touch.current = undefined;
    },
  };
}
