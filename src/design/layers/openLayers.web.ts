import { announcer } from "./announcer";
import { FOCUSABLE, isReachable, isShown, noteMeansOfInput, take } from "./focusing";
import { besides, mendLostFocus } from "./lostFocus";

type Layer = readonly HTMLElement[];

/** The open layers, the newest last. */
const layers: Layer[] = [];
/** What lies beneath the top layer. */
let covered: readonly Element[] = [];

/** Where the user has been with the focus, the latest last. */
let visited: Element[] = [];
const REMEMBERED = 30;
let settling = false;

document.addEventListener("focusin", ({ target }) => {
  if (settling || !(target instanceof Element)) return;
  visited = [...visited.filter((each) => each !== target && each.isConnected), target].slice(
    -REMEMBERED,
  );
});

noteMeansOfInput();
mendLostFocus(() => settle());

const setInert = (element: Element, inert: boolean) => element.toggleAttribute("inert", inert);

/** Elements that stand beside the layers in the page, and are never closed off. */
const overLayers = new Set<Element>([announcer]);

/** Puts an element over the app's screens, and beneath what opens later, until the returned function is called. */
export function putOverLayers(element: HTMLElement): () => void {
  Object.assign(element.style, {
    position: "absolute",
    inset: "0",
    zIndex: "0",
    pointerEvents: "none",
  });
  (document.querySelector("main") ?? document.body).append(element);
  overLayers.add(element);
  return () => {
    overLayers.delete(element);
    element.remove();
  };
}

/** Opens a layer until the returned function is called. */
export function openLayer(parts: Layer): () => void {
  for (const part of parts) setInert(part, false);
  layers.push(parts);
  settle();
  return () => {
    layers.splice(layers.indexOf(parts), 1);
    // A closed layer may still slide away.
    for (const part of parts) setInert(part, true);
    settle(parts);
  };
}

/**
 * Leads the focus into what has opened beside its control and leaves the rest within reach, as a picker
 * does, and back when that closes. Only from the control itself: a field keeps a phone's keyboard open.
 */
export function openBeside(part: HTMLElement): (() => void) | undefined {
  const opener = document.activeElement;
  if (opener?.getAttribute("aria-expanded") !== "true") return;
  const chosen = part.querySelector("[aria-current]");
  if (!chosen || !take(chosen)) takeFirst(part);
  return () => {
    if (part.contains(document.activeElement)) take(opener);
  };
}

/**
 * Closes off all that lies beneath the top layer. If the focus is lost with that, it goes to where it was
 * last; in a new layer or page that is nowhere, so it goes to the beginning. What opened a layer may be gone
 * when that has `closed`, as a row is that its menu deletes: then it goes to the row beside it.
 */
export function settle(closed: Layer = []): void {
  // A page that was opened from a sheet hides it.
  const top = layers.findLast((layer) => layer.some(isShown));
  const beneath = top ? outside(document.body, top) : [];
  for (const element of covered) if (!beneath.includes(element)) setInert(element, false);
  for (const element of beneath) setInert(element, true);
  covered = beneath;

  const { activeElement } = document;
  if (activeElement && !activeElement.matches("body, main") && isReachable(activeElement)) return;
  settling = true;
  const opener = visited.findLast((each) => !closed.some((part) => part.contains(each)));
  const beside = closed.length > 0 && opener?.isConnected === false && besides(opener);
  const last = beside || visited.findLast(isReachable);
  if (!last || !take(last)) (top ?? [...document.querySelectorAll("main")]).some(takeFirst);
  settling = false;
}

/** The highest elements that hold nothing of the layer. What is inert anyway is left alone. */
function outside(parent: Element, layer: Layer): Element[] {
  return [...parent.children].flatMap((child) => {
    if (overLayers.has(child) || layer.some((part) => part === child)) return [];
    if (layer.some((part) => child.contains(part))) return outside(child, layer);
    return child.hasAttribute("inert") && !covered.includes(child) ? [] : child;
  });
}

function takeFirst(part: Element): boolean {
  const inside = [part, ...part.querySelectorAll(FOCUSABLE)];
  return inside.some((each) => !each.closest('[aria-hidden="true"]') && take(each));
}
