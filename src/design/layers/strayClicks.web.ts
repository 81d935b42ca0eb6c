/** Whoever clicks again after that has seen what is there now. */
const DOUBLE_MS = 300;

/**
 * A double click on what opens, closes or moves something sends its second click to whatever lies
 * there by then, which nobody meant: the backdrop closes the new sheet, a button beneath the old one is
 * pressed, or the next row opens once a list has moved up. Such a click is dropped.
 */
export function dropStrayClicks(): void {
  /** The control that the first click was for. What is drawn in it may change with a click. */
  let pressed: EventTarget | null = null;
  let pressedAt = 0;
  const isStray = ({ target, detail, timeStamp }: MouseEvent) =>
    detail > 1 && pressed !== controlOf(target) && timeStamp - pressedAt < DOUBLE_MS;
  const onClick = (event: MouseEvent) => {
    if (event.detail < 2) {
      pressed = controlOf(event.target);
      pressedAt = event.timeStamp;
    } else if (isStray(event)) {
      event.preventDefault();
      event.stopPropagation();
    }
  };
  window.addEventListener("click", onClick, true);
  // Else it would select a word there.
  window.addEventListener("mousedown", (event) => isStray(event) && event.preventDefault(), true);
}

const controlOf = (target: EventTarget | null) =>
  (target instanceof Element && target.closest("[tabindex]")) || target;
