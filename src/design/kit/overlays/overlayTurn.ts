/** Whether a layer that is to be seen may show already. On ios it has to wait for the one before. */
export const useOverlayTurn = (visible: boolean): boolean => visible;

/** For a menu's entry that opens something of the system's, such as a picker: once the menu has gone. */
export function afterOverlay(open: () => void): void {
  setTimeout(open, 0);
}
