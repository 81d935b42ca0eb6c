/** The element of the row with the key, if it is mounted. A row's key is its element's id. */
export const rowElement = (list: HTMLElement, key: string): Element | null =>
  list.querySelector(`[id="${CSS.escape(key)}"]`);
