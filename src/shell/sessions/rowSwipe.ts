import { DRAG_SLOP } from "@/common/gestures/dragSlop";

type Travel = { dx: number; dy: number };

/** A drag that rather goes up or down belongs to the list. */
export const isSwipe = ({ dx, dy }: Travel) =>
  Math.abs(dx) > DRAG_SLOP && Math.abs(dx) > Math.abs(dy);

/** Where a row stands that was dragged to `x`: beyond its two resting places it gives way slowly. */
export function swipeOffset(x: number, openWidth: number): number {
  if (x > 0) return x / 4;
  return x < -openWidth ? -openWidth + (x + openWidth) / 3 : x;
}

/** Whether a row that is let go at `x` stays open. */
export const opensAt = (x: number, openWidth: number) => x < -openWidth / 2;
