/** Without it nothing moves: tests have none, and people may not want any. */
export const isStill = () =>
  window.matchMedia?.("(prefers-reduced-motion: reduce)").matches !== false;

/**
 * React removes what closes at once, so it is an inert copy of the elements that fades or slides away.
 * `leave` starts the last of its animations; then the copy goes.
 */
export function leaveCopy(
  element: HTMLElement,
  leave: (copy: HTMLElement) => Animation | undefined,
) {
  if (isStill() || element.getClientRects().length === 0) return;
  const copy = element.cloneNode(true) as HTMLElement;
  copy.inert = true;
  copy.ariaHidden = "true";
  Object.assign(copy.style, { position: "fixed", inset: "0", pointerEvents: "none" });
  document.body.append(copy);
  copyScroll(element, copy);
  const gone = () => copy.remove();
  leave(copy)?.finished.then(gone, gone);
}

function copyScroll(from: Element, to: Element): void {
  if (from.scrollTop > 0) to.scrollTop = from.scrollTop;
  [...from.children].forEach((child, at) => {
    const copy = to.children[at];
    if (copy) copyScroll(child, copy);
  });
}
