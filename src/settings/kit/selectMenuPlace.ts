const EDGE = 12;
/** Between the menu and the row that opened it. */
const APART = 4;

type Anchor = { top: number; bottom: number };
type Size = { width: number; height: number };

export type SelectMenuPlace = { top: number; left: number; width: number; maxHeight: number };

/**
 * Where the menu lies in the window: under its row if it fits there, else above it. `menu` is its size
 * when nothing limits it.
 */
export function selectMenuPlace(anchor: Anchor, menu: Size, window: Size): SelectMenuPlace {
  const maxHeight = Math.min(menu.height, 0.6 * window.height);
  const fitsBelow = anchor.bottom + maxHeight + 24 < window.height;
  return {
    top: fitsBelow ? anchor.bottom + APART : Math.max(48, anchor.top - maxHeight - APART),
    left: Math.max(EDGE, window.width - 16 - menu.width),
    width: Math.min(menu.width, window.width - 2 * EDGE),
    maxHeight,
  };
}
