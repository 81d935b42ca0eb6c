import { FOCUSABLE, isReachable, take } from "./focusing";

const observer = new MutationObserver((changes) => onChange(changes));
let onChange = (_changes: MutationRecord[]) => {};

/**
 * When a control that has the focus vanishes from its page, as an answered question does, browsers give
 * the focus to the page's body, where a screen reader begins anew. Here the nearest control gets it, the
 * one before it if there is one, but never one of another group: that may be a card that asks for
 * something else, and the next key press would answer it. Where there is none, `otherwise` decides.
 */
export function mendLostFocus(otherwise: () => void) {
  let focused: Element | undefined;
  document.addEventListener("focusin", ({ target }) => {
    focused = target instanceof Element ? target : undefined;
  });
  document.addEventListener("focusout", ({ target }) => {
    // A user who presses beside all controls takes the focus away on purpose, and no control gets it
    // back. A control that is being removed loses it too, but has left the document when this runs.
    queueMicrotask(() => {
      if (target === focused && focused?.isConnected && isNowhere()) focused = undefined;
    });
  });

  onChange = (changes) => {
    const lost = focused;
    if (!lost || lost.isConnected || !isNowhere()) return;
    // The navigator and closing layers know better where it belongs, and come first.
    setTimeout(() => {
      if (!isNowhere()) return;
      const near = besides(lost, changes);
      if (!near || !take(near)) otherwise();
    });
  };
  observer.observe(document.body, { childList: true, subtree: true });
}

/** The control nearest to one that has just been removed. */
export function besides(lost: Element, changes = observer.takeRecords()): Element | undefined {
  const change = changes.findLast(
    ({ target, removedNodes }) =>
      target.isConnected && [...removedNodes].some((node) => node.contains(lost)),
  );
  return change && nearest(change);
}

/** What comes after the removed node now. What did when it was removed may be gone since. */
function following({ target, previousSibling, nextSibling }: MutationRecord): Node | null {
  if (!nextSibling || nextSibling.isConnected) return nextSibling;
  return previousSibling ? previousSibling.nextSibling : target.firstChild;
}

const isNowhere = () => !document.activeElement || document.activeElement === document.body;

function nearest(change: MutationRecord): Element | undefined {
  let parent = change.target instanceof Element ? change.target : null;
  let next = following(change);
  while (parent) {
    const controls = [...parent.querySelectorAll(FOCUSABLE)].filter(
      (each) => isStop(each) && isAround(each.closest("[role=group]"), change.target),
    );
    const place = next;
    const isAhead = (each: Element) =>
      !place || place.compareDocumentPosition(each) & Node.DOCUMENT_POSITION_PRECEDING;
    // In an inverted list the row above comes later in the page.
    const found = parent.matches("[data-reads=upwards]")
      ? (controls.find((each) => !isAhead(each)) ?? controls.at(-1))
      : (controls.findLast(isAhead) ?? controls[0]);
    if (found) return found;
    next = parent.nextSibling;
    parent = parent.parentElement;
  }
}

const isAround = (group: Element | null, place: Node) => !group || group.contains(place);

/** A field would bring up the keyboard that a phone shows for it. */
const isStop = (element: Element) =>
  element instanceof HTMLElement &&
  element.tabIndex >= 0 &&
  !element.matches("input, textarea") &&
  isReachable(element);
