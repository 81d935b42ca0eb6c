import { SLIDE } from "@/common/navigation/sheet";
import { restAfterDrag, UPPER_EDGE } from "./sheetRests";

/** Before a drag has gone so far, it may still become a press. */
const SLOP = 6;
/** A finger that rested so long before it was lifted has no speed. */
const STILL_MS = 80;

type Drag = { startY: number; from: number; height?: number; y: number; at: number; speed: number };

type Sheet = {
  /** Heights at which it rests, lowest first; none for one that is as high as its content. */
  rests(): readonly number[];
  onRest(height: number): void;
  /** Returns false if it stays, since it asks first. */
  onClose(): boolean;
};

/** Lets a sheet follow a finger or mouse that takes it by its upper edge. Returns the function that removes its listeners. */
export function followSheetDrag(panel: HTMLElement, { rests, onRest, onClose }: Sheet): () => void {
  const stop = new AbortController();
  let drag: Drag | undefined;

  const placesFor = ({ from }: Drag) => (rests().length > 0 ? rests() : [from]);
  const show = (now: Drag, height: number) => {
    const [lowest = height] = placesFor(now);
    if (rests().length > 0) panel.style.height = `${Math.max(height, lowest)}px`;
    panel.style.transform = height < lowest ? `translateY(${lowest - height}px)` : "";
  };

  const begin = (event: PointerEvent) => {
    const onField = event.target instanceof Element && event.target.closest("input, textarea");
    const fromTop = event.clientY - panel.getBoundingClientRect().top;
    if (!event.isPrimary || event.button !== 0 || onField || fromTop > UPPER_EDGE) return;
    const { clientY: y, timeStamp: at } = event;
    drag = { startY: y, from: panel.offsetHeight, y, at, speed: 0 };
  };
  const move = ({ clientY: y, timeStamp: at, pointerId }: PointerEvent) => {
    if (!drag) return;
    if (drag.height === undefined) {
      if (Math.abs(y - drag.startY) < SLOP) return;
      // From here on nothing below the finger takes it for a press.
      panel.setPointerCapture(pointerId);
    }
    const highest = placesFor(drag).at(-1) ?? drag.from;
    const height = Math.min(drag.from + drag.startY - y, highest);
    drag = { ...drag, height, y, at, speed: (y - drag.y) / Math.max(1, at - drag.at) };
    show(drag, height);
  };
  const end = ({ timeStamp }: PointerEvent) => {
    const ended = drag;
    drag = undefined;
    if (ended?.height === undefined) return;
    const speed = timeStamp - ended.at > STILL_MS ? 0 : ended.speed;
    const places = placesFor(ended);
    const wanted = restAfterDrag(places, ended.height, speed);
    if (wanted === 0 && onClose()) return;
    const rest = wanted || (places[0] ?? ended.from);
    const { height, transform } = getComputedStyle(panel);
    show(ended, rest);
    panel.animate([{ height, transform }, {}], SLIDE);
    onRest(rest);
  };

  const { signal } = stop;
  panel.addEventListener("pointerdown", begin, { signal });
  const selectNothing = (event: Event) => {
    if (drag) event.preventDefault();
  };
  panel.addEventListener("selectstart", selectNothing, { signal });
  // On the window, since a quick mouse leaves the panel before its first move event.
  window.addEventListener("pointermove", move, { signal });
  window.addEventListener("pointerup", end, { signal });
  window.addEventListener("pointercancel", end, { signal });
  return () => stop.abort();
}
