/** Whether a visible overlay may show yet. On iOS it waits until the previous one has closed. */
export const useOverlayTurn = (visible: boolean): boolean => visible;

/**
 * Calls `open` once the menu has closed: for an entry that opens a system view, such as a picker.
 */
export function afterOverlay(open: () => void): void {
  setTimeout(open, 0);
}
