export const FOCUSABLE = "[tabindex], input, textarea";

export const isShown = (element: Element) =>
  element.isConnected && (element.checkVisibility?.({ visibilityProperty: true }) ?? true);

export const isReachable = (element: Element) => isShown(element) && !element.closest("[inert]");

/** True if it has the focus now. */
export function take(element: Element): boolean {
  if (element instanceof HTMLElement) element.focus({ preventScroll: true });
  return document.activeElement === element;
}

/**
 * Browsers show the ring around what a script gives the focus to, if a field had it before. After a press
 * by mouse or finger nobody looks for it, so the page's styles hide it then.
 */
export function noteMeansOfInput() {
  const { dataset } = document.documentElement;
  const note = (means: string) => () => {
    if (dataset.input !== means) dataset.input = means;
  };
  window.addEventListener("pointerdown", note("pointer"), true);
  window.addEventListener("keydown", note("keys"), true);
}
