import { holdPressed } from "./holdPressed";

/** The browser doesn't say when a turn of the wheel or a glide ends. */
const QUIET_MS = 200;

const LINE = 40;
const PAGE = 0.875;

/**
 * Handles wheel and keys for an inverted list in a browser. The list is flipped by a transform, so
 * the browser would scroll it the wrong way; touch works as it is. Returns a function that removes
 * the listeners.
 */
export function followScrollInput(
  node: HTMLElement,
  onDragging: (dragging: boolean) => void,
): () => void {
  let quiet: ReturnType<typeof setTimeout> | undefined;
  const drag = () => {
    if (quiet === undefined) onDragging(true);
    clearTimeout(quiet);
    quiet = setTimeout(() => {
      quiet = undefined;
      onDragging(false);
    }, QUIET_MS);
  };

  const onWheel = (event: WheelEvent) => {
    // react-native-web's own wheel handler gets stuck over long texts and blocks sideways
    // scrolling.
    event.stopPropagation();
    const isSideways = Math.abs(event.deltaX) > Math.abs(event.deltaY);
    if (!event.cancelable || event.ctrlKey || isSideways || isFieldScrolling(event)) return;
    event.preventDefault();
    drag();
    node.scrollTop -= event.deltaY * pixelsOf(event, node);
  };

  const onKey = (event: KeyboardEvent) => {
    if (event.defaultPrevented || event.ctrlKey || event.altKey || event.metaKey) return;
    const down = distanceOf(event, node);
    if (!down || usesKeys(event)) return;
    event.preventDefault();
    drag();
    node.scrollTop -= down;
  };

  // A click then focuses the list, so that keys scroll it like any page. The Tab key finds only a list
  // that says so, as one without anything to press must.
  if (!node.hasAttribute("tabindex")) {
    node.tabIndex = -1;
    node.style.outline = "none";
  }
  node.addEventListener("wheel", onWheel, { capture: true, passive: false });
  node.addEventListener("keydown", onKey);
  node.addEventListener("touchmove", drag, { passive: true });
  const letGo = holdPressed(node, drag);
  return () => {
    letGo();
    clearTimeout(quiet);
    node.removeEventListener("wheel", onWheel, { capture: true });
    node.removeEventListener("keydown", onKey);
    node.removeEventListener("touchmove", drag);
  };
}

/** A text field with more text than it shows scrolls itself until it is at its end. */
function isFieldScrolling({ target, deltaY }: WheelEvent): boolean {
  if (!(target instanceof HTMLTextAreaElement)) return false;
  const { scrollTop, scrollHeight, clientHeight } = target;
  return deltaY < 0 ? scrollTop > 0 : scrollTop + clientHeight < scrollHeight - 1;
}

/** Some browsers count the wheel's turns in lines or pages. */
function pixelsOf({ deltaMode }: WheelEvent, node: HTMLElement): number {
  if (deltaMode === WheelEvent.DOM_DELTA_LINE) return LINE;
  return deltaMode === WheelEvent.DOM_DELTA_PAGE ? node.clientHeight : 1;
}

/** How far down the key scrolls, if it is a key that scrolls. */
function distanceOf({ key, shiftKey }: KeyboardEvent, node: HTMLElement): number {
  const page = node.clientHeight * PAGE;
  switch (key) {
    case "PageUp":
      return -page;
    case "PageDown":
      return page;
    case " ":
      return shiftKey ? -page : page;
    case "ArrowUp":
      return -LINE;
    case "ArrowDown":
      return LINE;
    case "Home":
      return -node.scrollHeight;
    case "End":
      return node.scrollHeight;
    default:
      return 0;
  }
}

/** Fields need the keys for themselves, and a button is pressed by the space bar. */
function usesKeys({ target, key }: KeyboardEvent): boolean {
  if (!(target instanceof HTMLElement)) return false;
  if (target.matches("input, textarea, select, [contenteditable]")) return true;
  return key === " " && target.matches("button, a, [role], [tabindex='0']");
}
