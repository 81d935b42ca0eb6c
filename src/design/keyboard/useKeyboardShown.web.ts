import { useSyncExternalStore } from "react";

/** Every on-screen keyboard is at least this high; a browser's collapsing address bar is not. */
const LEAST_HEIGHT = 150;

/** The window's height without a keyboard, at its present width. */
let full = { width: 0, height: 0 };
let shown = false;

/** A browser doesn't tell of the keyboard, but the page shrinks for it. */
function measure() {
  const { innerWidth: width, innerHeight: height } = window;
  if (width !== full.width || height > full.height) full = { width, height };
  shown = full.height - height >= LEAST_HEIGHT;
}

// Measured at the start: reading the size while a chat opens would force another layout.
measure();
window.addEventListener("resize", measure);

function subscribe(listener: () => void) {
  window.addEventListener("resize", listener);
  return () => window.removeEventListener("resize", listener);
}

export const useKeyboardShown = (): boolean => useSyncExternalStore(subscribe, () => shown);
