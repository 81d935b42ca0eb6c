import { SLIDE } from "@/common/navigation/sheet";

const below = { transform: "translateY(100%)" };

const isStill = () => window.matchMedia?.("(prefers-reduced-motion: reduce)").matches !== false;

/** A sheet's frame has two children: the scrim and the panel. */
export function slideIn(frame: HTMLElement): void {
  if (isStill()) return;
  const [scrim, panel] = frame.children;
  scrim?.animate([{ opacity: 0 }, {}], SLIDE);
  panel?.animate([below, {}], SLIDE);
}

/**
 * The stack unmounts a closed sheet at once, so it is an inert copy of its elements that slides out.
 */
export function slideOut(frame: HTMLElement): void {
  if (isStill() || frame.getClientRects().length === 0) return;
  const picture = frame.cloneNode(true) as HTMLElement;
  picture.inert = true;
  picture.ariaHidden = "true";
  Object.assign(picture.style, { position: "fixed", inset: "0", pointerEvents: "none" });
  document.body.append(picture);
  copyScroll(frame, picture);
  const [scrim, panel] = picture.children;
  const slide = { ...SLIDE, duration: 200, fill: "forwards" } as const;
  scrim?.animate([{}, { opacity: 0 }], slide);
  panel?.animate([{}, below], slide).finished.finally(() => picture.remove());
}

function copyScroll(from: Element, to: Element): void {
  if (from.scrollTop > 0) to.scrollTop = from.scrollTop;
  [...from.children].forEach((child, at) => {
    const copy = to.children[at];
    if (copy) copyScroll(child, copy);
  });
}
