/** The row with the key, as far as the list draws it at the moment. Its key is its id on the page. */
export const rowElement = (list: HTMLElement, key: string): Element | null =>
  list.querySelector(`[id="${CSS.escape(key)}"]`);
