import { useRef } from "react";
import type { GestureResponderEvent, GestureResponderHandlers } from "react-native";

type TouchPick = {
  picked: number | null;
  onPick: (index: number | null) => void;
  /** The part at a position, measured from the view's top left corner. */
  partAt: (x: number, y: number) => number;
};

type Touch = { before: number | null; last: number; moved: boolean };

/**
 * Responder props for a chart: a touch picks a part, and a tap on the picked one clears the pick.
 */
export function useTouchPick({ picked, onPick, partAt }: TouchPick): GestureResponderHandlers {
  const touch = useRef<Touch>(undefined);
  const touched = ({ nativeEvent }: GestureResponderEvent) =>
    partAt(nativeEvent.locationX, nativeEvent.locationY);
  return {
    onStartShouldSetResponder: () => true,
    onResponderTerminationRequest: () => false,
    onResponderGrant(event) {
      const last = touched(event);
      touch.current = { before: picked, last, moved: false };
      onPick(last);
      // With this and the refusal above, the phone's own scroll view doesn't take the finger over.
      return true;
    },
    onResponderMove(event) {
      const last = touched(event);
      if (!touch.current || touch.current.last === last) return;
      touch.current = { ...touch.current, last, moved: true };
      onPick(last);
    },
    onResponderRelease() {
      const { before, last, moved } = touch.current ?? {};
      touch.current = undefined;
      if (!moved && before === last) onPick(null);
    },
    onResponderTerminate() {
      touch.current = undefined;
    },
  };
}
