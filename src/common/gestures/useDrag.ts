import { useRef } from "react";
import type { GestureResponderEvent, GestureResponderHandlers } from "react-native";
import { dropClick } from "./dropClick";
import { scrollsBack } from "./scrollsBack";

/** How far a finger has come, where it began, and how fast it goes to the right, in points per millisecond. */
export type DragState = { dx: number; dy: number; x0: number; speed: number };

/** A finger that rested so long before it was lifted has no speed. */
const STILL_MS = 80;

type DragHandlers = {
  /** Whether the view takes the drag over. */
  claims(drag: DragState): boolean;
  onStart?(): void;
  onMove(drag: DragState): void;
  onRelease(drag: DragState): void;
  /** The gesture was taken over, by the system or by another view. */
  onLost(): void;
};

/**
 * Responder props that a view spreads to follow a finger. React Native's `PanResponder` won't do:
 * it knows where a drag began only once the drag has been claimed.
 */
export function useDrag(handlers: DragHandlers): GestureResponderHandlers {
  const start = useRef({ x: 0, y: 0, scrollsBack: false });
  const last = useRef({ x: 0, at: 0, speed: 0 });
  const endDrop = useRef(() => {});

  const drag = ({ nativeEvent }: GestureResponderEvent): DragState => {
    const { pageX, pageY } = nativeEvent;
    const { x, y } = start.current;
    return { dx: pageX - x, dy: pageY - y, x0: x, speed: last.current.speed };
  };
  return {
    onStartShouldSetResponderCapture(event) {
      const { pageX: x, pageY: y, timestamp: at, touches } = event.nativeEvent;
      if (touches.length <= 1) {
        start.current = { x, y, scrollsBack: scrollsBack(event) };
        last.current = { x, at, speed: 0 };
      }
      return false;
    },
    onMoveShouldSetResponder(event) {
      const now = drag(event);
      return !(now.dx > 0 && start.current.scrollsBack) && handlers.claims(now);
    },
    onResponderGrant() {
      endDrop.current = dropClick();
      handlers.onStart?.();
      // Keeps a native scroll view from taking the gesture over.
      return true;
    },
    onResponderMove(event) {
      const { pageX: x, timestamp: at } = event.nativeEvent;
      const { x: before, at: then } = last.current;
      last.current = { x, at, speed: (x - before) / Math.max(1, at - then) };
      handlers.onMove(drag(event));
    },
    onResponderRelease(event) {
      endDrop.current();
      const still = event.nativeEvent.timestamp - last.current.at > STILL_MS;
      handlers.onRelease({ ...drag(event), ...(still && { speed: 0 }) });
    },
    onResponderTerminate() {
      endDrop.current();
      handlers.onLost();
    },
  };
}
