/** Before a finger or the mouse has gone so far, it may still become a press. */
export const DRAG_SLOP = 8;
