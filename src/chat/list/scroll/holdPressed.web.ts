import { KeptPlace } from "./keptPlace";
import { rowElement } from "./rowElement";

/** How long the row is held: rows that come into view are measured over several frames. */
const SETTLING_MS = 400;
/** Room kept above the pressed control, so that it stays in sight. */
const KEPT_ABOVE = 48;

/**
 * Keeps a row in place when a press expands or collapses it. The inverted list is anchored at its
 * newest end and would push the row up, even out of sight. Here it rises only as far as it takes to
 * show what was opened.
 */
export function holdPressed(list: HTMLElement, onMove: () => void): () => void {
  let frame = 0;
  const release = () => cancelAnimationFrame(frame);

  const onClick = ({ target }: MouseEvent) => {
    // A new press ends the holding of the row that was pressed before.
    release();
    const pressed = target instanceof Element && target.closest("[aria-expanded]");
    if (!pressed) return;
    const row = rowOf(pressed, list);
    const held = heldBy(pressed, row, list);
    const key = row.querySelector("[id]")?.id;
    const { top } = held.getBoundingClientRect();
    const place = pressed.getBoundingClientRect();
    // In the page the newer row stands first. What is opened pushes it down.
    const beneath = row.previousElementSibling;
    const until = performance.now() + SETTLING_MS;
    const hold = () => {
      const view = list.getBoundingClientRect();
      // When much is added or removed beneath a row, the list remounts it: find it again by its
      // key.
      const shown = held.isConnected || !key ? held : rowElement(list, key);
      const now = shown?.isConnected ? shown.getBoundingClientRect().top : top;
      const end = beneath?.isConnected
        ? beneath.getBoundingClientRect().top
        : view.bottom + list.scrollTop;
      const hidden = top + (end - now) - view.bottom;
      const room = place.top - view.top - KEPT_ABOVE;
      const rise = Math.max(0, Math.min(hidden, room));
      const strayed = now - (top - rise);
      if (shown?.isConnected && Math.abs(strayed) >= 1) {
        onMove();
        // The list is upside down.
        list.scrollTop -= strayed;
        KeptPlace.of(list).placed();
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

/**
 * The element to hold in place: the row or, if it collapses and begins above the list's edge, the
 * pressed control.
 */
function heldBy(pressed: Element, row: Element, list: HTMLElement): Element {
  const folds = pressed.getAttribute("aria-expanded") === "true";
  const isAbove = row.getBoundingClientRect().top < list.getBoundingClientRect().top;
  return folds && isAbove ? pressed : row;
}
