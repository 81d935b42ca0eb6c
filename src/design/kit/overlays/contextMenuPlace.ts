/** The height allowed for the title, whether or not there is one. */
const TITLE = 38;
/** Kept free at the window's upper and lower edge. */
const MARGIN = { top: 12, bottom: 16 };

export type MenuPlace = { top: number; maxHeight: number };

/**
 * Where a menu lies: under its anchor if it fits there, else above it, without an anchor in the
 * middle. One that is higher than the window begins at the upper edge and scrolls.
 */
export function contextMenuPlace(
  menu: { anchorY?: number; items: number; itemHeight: number; padding: number },
  window: { height: number; insets: { top: number; bottom: number } },
): MenuPlace {
  const { anchorY } = menu;
  const height = menu.padding + TITLE + menu.items * menu.itemHeight;
  const highest = window.insets.top + MARGIN.top;
  const lowest = window.height - window.insets.bottom - MARGIN.bottom;

  let top = (window.height - height) / 2;
  if (anchorY !== undefined) {
    const below = anchorY + 6;
    top = below + height > lowest ? anchorY - height - 64 : below;
  }
  top = Math.max(highest, top);
  return { top, maxHeight: lowest - top };
}
