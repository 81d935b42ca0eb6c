/** How much of a window Page Down goes on: the last lines stay in sight. */
const PAGE = 0.875;

/**
 * A browser scrolls by keys only what holds the focus, and here every page scrolls by itself. Called once
 * at the start, this lets Page Down and its like scroll the page that shows wherever the focus is. A mouse
 * without a wheel has nothing else, as scrollbars are hidden.
 */
export function scrollByKeys(): void {
  window.addEventListener("keydown", (event) => {
    const { key, target } = event;
    if (event.defaultPrevented || event.ctrlKey || event.altKey || event.metaKey) return;
    if (!(target instanceof Element) || target.matches("input, textarea") || scrollerOf(target)) {
      return;
    }
    const scroller = scrollerOf(document.elementFromPoint(innerWidth / 2, innerHeight / 2));
    const distance = scroller && distanceOf(key, scroller);
    if (!distance) return;
    event.preventDefault();
    // A chat's list, which is drawn upside down, takes the key itself.
    const untaken = scroller.dispatchEvent(new KeyboardEvent("keydown", { key, cancelable: true }));
    if (untaken) scroller.scrollTop += distance;
  });
}

function distanceOf(key: string, { clientHeight, scrollHeight }: Element): number {
  switch (key) {
    case "PageUp":
      return -clientHeight * PAGE;
    case "PageDown":
      return clientHeight * PAGE;
    case "Home":
      return -scrollHeight;
    case "End":
      return scrollHeight;
    default:
      return 0;
  }
}

/** The innermost element around a place that can scroll up and down. */
function scrollerOf(place: Element | null): Element | undefined {
  for (let node = place; node; node = node.parentElement) {
    const isHigher = node.scrollHeight > node.clientHeight;
    if (isHigher && /auto|scroll/.test(getComputedStyle(node).overflowY)) return node;
  }
}
