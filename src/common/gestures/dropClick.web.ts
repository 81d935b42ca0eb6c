function drop(event: Event) {
  event.preventDefault();
  event.stopPropagation();
}

/**
 * Swallows clicks until just after the returned function is called. A browser sends a click where
 * the mouse is released after a drag, which would press whatever lies there.
 */
export function dropClick(): () => void {
  window.addEventListener("click", drop, true);
  return () => {
    setTimeout(() => window.removeEventListener("click", drop, true));
  };
}
