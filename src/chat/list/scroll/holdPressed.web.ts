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
  let settle = () => {};
  const release = () => {
    settle = () => {};
  };
  // Told of a change before it is painted.
  const resized = new ResizeObserver(() => settle());
  if (list.firstElementChild) resized.observe(list.firstElementChild);

  const onPress = ({ target }: Event) => {
    // A new press ends the holding of the row that was pressed before.
    release();
    const pressed = target instanceof Element && target.closest("[aria-expanded]");
    if (!pressed) return;
    const row = rowOf(pressed, list);
    const folds = pressed.getAttribute("aria-expanded") === "true";
    // Of a row that begins above the list's edge only the control is in sight once it has collapsed.
    const held = folds && isAbove(row, list) ? pressed : row;
    const key = row.querySelector("[id]")?.id;
    const { top } = held.getBoundingClientRect();
    const place = pressed.getBoundingClientRect();
    // In the page the newer row stands first.
    const beneath = row.previousElementSibling;
    /** Where ends what was opened: it may be rows of its own, and the agent adds others beneath them. */
    let last: Element | null | undefined;
    const until = performance.now() + SETTLING_MS;
    settle = () => {
      if (performance.now() > until) return;
      const view = list.getBoundingClientRect();
      // When much is added or removed beneath a row, the list remounts it: find it again by its
      // key.
      const shown = held.isConnected || !key ? held : rowElement(list, key);
      const now = shown?.isConnected ? shown.getBoundingClientRect().top : top;
      last ??= beneath?.isConnected
        ? beneath.nextElementSibling
        : row.parentElement?.firstElementChild;
      const end = last?.isConnected
        ? last.getBoundingClientRect().bottom
        : view.bottom + list.scrollTop;
      const hidden = top + (end - now) - view.bottom;
      const room = place.top - view.top - KEPT_ABOVE;
      // A long text that was pressed in its middle begins above the list's edge, and comes down.
      const rise = folds ? Math.min(0, top - view.top) : Math.max(0, Math.min(hidden, room));
      const strayed = now - (top - rise);
      if (shown?.isConnected && Math.abs(strayed) >= 1) {
        onMove();
        // The list is upside down.
        list.scrollTop -= strayed;
        KeptPlace.of(list).placed();
      }
    };
  };

  // By key react-native-web presses as that is let go, without a click.
  const onKeyUp = (event: KeyboardEvent) => {
    if (event.key === "Enter" || event.key === " ") onPress(event);
  };

  list.addEventListener("click", onPress, true);
  list.addEventListener("keyup", onKeyUp, true);
  list.addEventListener("wheel", release, { capture: true, passive: true });
  list.addEventListener("touchmove", release, { passive: true });
  return () => {
    release();
    resized.disconnect();
    list.removeEventListener("click", onPress, true);
    list.removeEventListener("keyup", onKeyUp, true);
    list.removeEventListener("wheel", release, { capture: true });
    list.removeEventListener("touchmove", release);
  };
}

function rowOf(pressed: Element, list: HTMLElement): Element {
  let row = pressed;
  while (row.parentElement && row.parentElement.parentElement !== list) row = row.parentElement;
  return row;
}

const isAbove = (row: Element, list: HTMLElement) =>
  row.getBoundingClientRect().top < list.getBoundingClientRect().top;
