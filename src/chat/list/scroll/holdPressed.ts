import { rowElement } from "./rowElement";

/** Rows that come into view get their heights by and by. */
const SETTLING_MS = 400;
/** What was pressed, or what stood before it, stays in sight. */
const KEPT_ABOVE = 48;

/**
 * Keeps a row where it is when a press on it shows more or less. The list would hold on to its newest
 * end instead and push the row up, out of sight when much is opened. It only goes up as far as it
 * takes to show what was opened.
 */
export function holdPressed(list: HTMLElement, onMove: () => void): () => void {
  let frame = 0;
  const release = () => cancelAnimationFrame(frame);

  const onClick = ({ target }: MouseEvent) => {
    const pressed = target instanceof Element && target.closest("[aria-expanded]");
    if (!pressed) return;
    release();
    const row = rowOf(pressed, list);
    const held = heldBy(pressed, row, list);
    const key = row.querySelector("[id]")?.id;
    const { top } = held.getBoundingClientRect();
    const place = pressed.getBoundingClientRect();
    const { scrollHeight } = list;
    const until = performance.now() + SETTLING_MS;
    const hold = () => {
      const view = list.getBoundingClientRect();
      const hidden = place.bottom + list.scrollHeight - scrollHeight - view.bottom;
      const room = place.top - view.top - KEPT_ABOVE;
      const rise = Math.max(0, Math.min(hidden, room));
      // Far more or less beneath a row, and the list draws it anew.
      const shown = held.isConnected || !key ? held : rowElement(list, key);
      const strayed = shown ? shown.getBoundingClientRect().top - (top - rise) : 0;
      if (shown?.isConnected && Math.abs(strayed) >= 1) {
        onMove();
        // The list is upside down.
        list.scrollTop -= strayed;
      }
      if (performance.now() < until) frame = requestAnimationFrame(hold);
    };
    frame = requestAnimationFrame(hold);
  };

  list.addEventListener("click", onClick, true);
  list.addEventListener("wheel", release, { capture: true, passive: true });
  list.addEventListener("touchmove", release, { passive: true });
  return () => {
    release();
    list.removeEventListener("click", onClick, true);
    list.removeEventListener("wheel", release, { capture: true });
    list.removeEventListener("touchmove", release);
  };
}

function rowOf(pressed: Element, list: HTMLElement): Element {
  let row = pressed;
  while (row.parentElement && row.parentElement.parentElement !== list) row = row.parentElement;
  return row;
}

/** The row. When it folds and begins above the list's edge, the reader only has what was pressed. */
function heldBy(pressed: Element, row: Element, list: HTMLElement): Element {
  const folds = pressed.getAttribute("aria-expanded") === "true";
  const isAbove = row.getBoundingClientRect().top < list.getBoundingClientRect().top;
  return folds && isAbove ? pressed : row;
}
