import { isReachable } from "./focusing";

/** Whoever clicks again after that has seen what is there now. */
const DOUBLE_MS = 300;

/**
 * A double click on what opens or closes a page, sheet or menu sends its second click to whatever
 * lies there by then, which nobody meant: the backdrop closes the new sheet, or a button beneath the
 * old one is pressed. Such a click is dropped.
 */
export function dropStrayClicks(): void {
  /** The control that the first click was for. What is drawn in it may change with a click. */
  let pressed: Element | undefined;
  let pressedAt = 0;
  const isStray = ({ detail, timeStamp }: MouseEvent) =>
    detail > 1 && pressed && !isReachable(pressed) && timeStamp - pressedAt < DOUBLE_MS;
  const onClick = (event: MouseEvent) => {
    const { target, detail, timeStamp } = event;
    if (detail < 2) {
      pressed = target instanceof Element ? (target.closest("[tabindex]") ?? target) : undefined;
      pressedAt = timeStamp;
    } else if (isStray(event)) {
      event.preventDefault();
      event.stopPropagation();
    }
  };
  window.addEventListener("click", onClick, true);
  // Else it would select a word there.
  window.addEventListener("mousedown", (event) => isStray(event) && event.preventDefault(), true);
}
