import { DRAG_SLOP } from "@/common/gestures/dragSlop";
import type { DragState } from "@/common/gestures/useDrag";

/** Where a drag may begin that pulls the drawer out, and what it may lack of the very edge. */
const EDGE = 64;
const NEAR_EDGE = 24;
/** How far to the left closes an open drawer. */
const CLOSING = 64;
const FLICK = 0.5;

/** Whether a drag is the push drawer's; else it belongs to the page, such as to its lists. */
export function isPush({ dx, dy, x0 }: DragState, open: boolean): boolean {
  const distance = Math.abs(dx);
  if (distance < DRAG_SLOP || distance < 1.5 * Math.abs(dy)) return false;
  if (open) return dx < 0;
  return dx > 0 && x0 <= EDGE && x0 - dx <= NEAR_EDGE + distance;
}

/** Whether the push drawer is open after a release. */
export function staysOpen({ dx, speed }: DragState, open: boolean, width: number): boolean {
  return open ? dx >= -CLOSING && speed >= -FLICK : dx > width / 3 || speed > FLICK;
}

/** Over another screen the drawer can only be swiped away. */
export const isSwipeAway = ({ dx, dy }: DragState) => dx < -DRAG_SLOP && -dx > Math.abs(dy);

export const isSwipedAway = ({ dx }: DragState) => dx < -CLOSING;
