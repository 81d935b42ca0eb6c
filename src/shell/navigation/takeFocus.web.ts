import type { TakeFocus } from "./takeFocusPort";

export const takeFocus: TakeFocus = (view) => {
  if (!(view instanceof HTMLElement)) return () => {};
  const opener = document.activeElement;
  // A field of the view may have taken the focus already.
  if (!view.contains(opener)) view.focus({ preventScroll: true });
  return () => {
    const { activeElement } = document;
    const isLeft = activeElement === document.body || view.contains(activeElement);
    if (isLeft && opener instanceof HTMLElement) opener.focus({ preventScroll: true });
  };
};
