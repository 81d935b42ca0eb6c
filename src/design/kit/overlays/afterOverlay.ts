/** For a menu's entry that opens something of the system's, such as a picker: once the menu has gone. */
export function afterOverlay(open: () => void): void {
  setTimeout(open, 0);
}
