function drop(event: Event) {
  event.preventDefault();
  event.stopPropagation();
}

/** A browser sends a click where the mouse is let go after a drag, and what lies there would be pressed. */
export function dropClick(): () => void {
  window.addEventListener("click", drop, true);
  return () => {
    setTimeout(() => window.removeEventListener("click", drop, true));
  };
}
