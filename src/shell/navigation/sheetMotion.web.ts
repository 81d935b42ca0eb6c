import { SLIDE } from "@/common/navigation/sheet";
import { isStill, leaveCopy } from "@/design/layers/inertCopy";

const below = { transform: "translateY(100%)" };

/** A sheet's frame has two children: the scrim and the panel. */
export function slideIn(frame: HTMLElement): void {
  if (isStill()) return;
  const [scrim, panel] = frame.children;
  scrim?.animate([{ opacity: 0 }, {}], SLIDE);
  panel?.animate([below, {}], SLIDE);
}

export function slideOut(frame: HTMLElement): void {
  leaveCopy(frame, ({ children: [scrim, panel] }) => {
    const slide = { ...SLIDE, duration: 200, fill: "forwards" } as const;
    scrim?.animate([{}, { opacity: 0 }], slide);
    return panel?.animate([{}, below], slide);
  });
}
