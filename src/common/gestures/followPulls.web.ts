import { DRAG_SLOP } from "./dragSlop";
import { dropClick } from "./dropClick";

type Pull = {
  /** Also when it goes back; 0 is where the pull began. */
  onPull(distance: number): void;
  onRelease(distance: number): void;
};

type Point = { clientX: number; clientY: number };

/**
 * Follows drags in a browser, by finger or mouse, that begin where everything in `frame` is scrolled
 * to its top, and go down. Returns the function that stops it.
 */
export function followPulls(frame: HTMLElement, { onPull, onRelease }: Pull): () => void {
  const stop = new AbortController();
  const { signal } = stop;
  let start: Point | undefined;
  let distance: number | undefined;

  const begin = (target: EventTarget | null, point: Point | undefined) => {
    distance = undefined;
    start = isAtTop(target, frame) ? point : undefined;
  };
  const move = (event: Event, point: Point | undefined) => {
    if (!start || !point) return;
    const down = point.clientY - start.clientY;
    if (distance === undefined) {
      const aside = Math.abs(point.clientX - start.clientX);
      if (Math.max(Math.abs(down), aside) < DRAG_SLOP) return;
      if (down <= aside) {
        start = undefined;
        return;
      }
    }
    // Else the browser would scroll, reload the page or select text. On a busy phone it may have begun.
    if (event.cancelable) event.preventDefault();
    distance = Math.max(0, down - DRAG_SLOP);
    onPull(distance);
  };
  const end = () => {
    const released = distance;
    start = undefined;
    distance = undefined;
    if (released !== undefined) onRelease(released);
    return released !== undefined;
  };

  frame.addEventListener("touchstart", (event) => begin(event.target, event.touches[0]), {
    signal,
    passive: true,
  });
  frame.addEventListener("touchmove", (event) => move(event, event.touches[0]), {
    signal,
    passive: false,
  });
  frame.addEventListener("touchend", end, { signal });
  frame.addEventListener("touchcancel", end, { signal });

  frame.addEventListener("mousedown", (event) => begin(event.target, event), { signal });
  window.addEventListener("mousemove", (event) => move(event, event), { signal });
  window.addEventListener(
    "mouseup",
    () => {
      // Else the row on which the mouse was let go would take it for a press.
      if (end()) dropClick()();
    },
    { signal },
  );
  frame.addEventListener(
    "selectstart",
    (event) => {
      if (distance !== undefined) event.preventDefault();
    },
    { signal },
  );
  return () => stop.abort();
}

function isAtTop(target: EventTarget | null, frame: HTMLElement): boolean {
  for (let node = target; node instanceof Element && node !== frame; node = node.parentElement) {
    if (node.scrollTop > 0) return false;
  }
  return true;
}
