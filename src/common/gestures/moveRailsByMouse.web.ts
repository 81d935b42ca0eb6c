import { DRAG_SLOP } from "./dragSlop";
import { dropClick } from "./dropClick";

/** A pause as long as this ends a turn of the wheel. */
const PAUSE_MS = 200;
/** The share of a page that has to be dragged for the next one to come. */
const TURNS_PAGE = 0.15;

/**
 * In a browser a finger moves whatever scrolls sideways, a mouse doesn't. Called once at the start,
 * this lets it drag such rails and turn them by the wheel, wherever they are.
 */
export function moveRailsByMouse(): void {
  followDrags();
  followWheel();
}

type Press = { rail: HTMLElement; x: number; y: number; left: number; drags: boolean };

function followDrags() {
  let press: Press | undefined;
  const begin = ({ button, target, clientX: x, clientY: y }: MouseEvent) => {
    const rail = button === 0 && !selectsText(target) ? railAt(target) : undefined;
    press = rail && { rail, x, y, left: rail.scrollLeft, drags: false };
  };
  const move = (event: MouseEvent) => {
    if (!press) return;
    if (event.buttons === 0) return end();
    const aside = Math.abs(event.clientX - press.x);
    const down = Math.abs(event.clientY - press.y);
    if (!press.drags) {
      if (Math.max(aside, down) < DRAG_SLOP) return;
      if (aside <= down) {
        press = undefined;
        return;
      }
      press.drags = true;
      press.x = event.clientX;
      press.rail.style.scrollSnapType = "none";
      // As when a finger scrolls, whatever was pressed lets go, and nothing else follows the drag.
      event.target?.dispatchEvent(new MouseEvent("dragstart", { bubbles: true }));
    }
    press.rail.scrollLeft = press.left + press.x - event.clientX;
  };
  const end = () => {
    if (press?.drags) {
      dropClick()();
      rest(press);
    }
    press = undefined;
  };
  window.addEventListener("mousedown", begin, true);
  window.addEventListener("mousemove", move, true);
  window.addEventListener("mouseup", end, true);
  window.addEventListener("selectstart", (event) => {
    if (press) event.preventDefault();
  });
}

/** A rail of pages comes to rest on one of them. */
function rest({ rail, left }: Press) {
  const snapsAgain = () => rail.style.removeProperty("scroll-snap-type");
  const gone = rail.scrollLeft - left;
  const width = rail.clientWidth;
  const pages = Math.abs(gone) < TURNS_PAGE * width ? 0 : Math.sign(gone);
  const place = left + pages * width;
  snapsAgain();
  if (!snaps(rail) || place === rail.scrollLeft) return;
  rail.style.scrollSnapType = "none";
  rail.addEventListener("scrollend", snapsAgain, { once: true });
  glideTo(rail, place);
}

function followWheel() {
  /** What the wheel turns until the mouse is moved on; without a rail it's the page. */
  let turn: { rail: HTMLElement | undefined; goal: number; at: number } | undefined;
  let moved = true;
  window.addEventListener(
    "mousemove",
    () => {
      moved = true;
    },
    true,
  );
  const onWheel = (event: WheelEvent) => {
    if (event.ctrlKey || !isNotch(event)) return;
    const { deltaY, timeStamp: at } = event;
    const paused = !turn || at - turn.at > PAUSE_MS;
    // A rail that slides under the resting mouse while the page scrolls mustn't stop the page.
    if (paused && (moved || (turn?.rail && !hasMore(turn.rail, deltaY)))) {
      const rail = railAt(event.target);
      const takes = rail && hasMore(rail, deltaY);
      turn = { rail: takes ? rail : undefined, goal: rail?.scrollLeft ?? 0, at };
      moved = false;
    }
    if (!turn) return;
    turn.at = at;
    const { rail } = turn;
    if (!rail) return;
    event.preventDefault();
    event.stopPropagation();
    if (snaps(rail)) {
      if (paused) glideTo(rail, rail.scrollLeft + Math.sign(deltaY) * rail.clientWidth);
      return;
    }
    const end = rail.scrollWidth - rail.clientWidth;
    turn.goal = Math.min(end, Math.max(0, turn.goal + deltaY));
    glideTo(rail, turn.goal);
  };
  window.addEventListener("wheel", onWheel, { capture: true, passive: false });
}

/** react-native-web gives its scroll views a `scrollTo` of its own, with other arguments. */
const glideTo = (rail: Element, left: number) =>
  Reflect.apply(Element.prototype.scrollTo, rail, [{ left, behavior: "smooth" }]);

const snaps = (rail: Element) => getComputedStyle(rail).scrollSnapType.startsWith("x");

const hasMore = ({ scrollLeft, scrollWidth, clientWidth }: Element, toThe: number) =>
  toThe < 0 ? scrollLeft > 0 : scrollLeft + clientWidth < scrollWidth - 1;

/** A touchpad moves rails by itself, so only the notches of a wheel count. */
function isNotch(event: WheelEvent & { wheelDeltaY?: number }): boolean {
  const { deltaX, deltaY, wheelDeltaY = 0 } = event;
  return deltaX === 0 && deltaY !== 0 && wheelDeltaY % 120 === 0;
}

/** The innermost element at a place that can scroll sideways. */
function railAt(target: EventTarget | null): HTMLElement | undefined {
  // What was pressed may be a part of an icon.
  for (let node = target; node instanceof Element; node = node.parentElement) {
    if (!(node instanceof HTMLElement)) continue;
    if (node.matches("input, textarea")) return;
    const isWider = node.scrollWidth > node.clientWidth;
    if (isWider && /auto|scroll/.test(getComputedStyle(node).overflowX)) return node;
  }
}

/** In tables and the like the mouse selects text. */
const selectsText = (target: EventTarget | null) =>
  target instanceof HTMLElement &&
  getComputedStyle(target).userSelect !== "none" &&
  [...target.childNodes].some((node) => node instanceof Text);
