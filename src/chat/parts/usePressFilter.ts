import type { UsePressFilter } from "./pressFilterPort";

/** A touch that the view itself takes reaches no control in it. */
export const usePressFilter: UsePressFilter = (_viewRef, isDropped) => ({
  onStartShouldSetResponderCapture: isDropped,
});
