/**
 * A double click on what opens or closes a page, sheet or menu sends its second click to whatever
 * lies there by then, which nobody meant: the backdrop closes the new sheet, or a button beneath the
 * old one is pressed. Such a click is dropped.
 */
export function dropStrayClicks(): void {
  let first: EventTarget | null = null;
  const onClick = (event: MouseEvent) => {
    if (event.detail < 2) first = event.target;
    else if (first instanceof Element && isGone(first)) {
      event.preventDefault();
      event.stopPropagation();
    }
  };
  window.addEventListener("click", onClick, true);
}

/** No longer there, or beneath something else. */
const isGone = (element: Element) => !element.isConnected || element.closest("[inert]") !== null;
