import { useEffect, useState } from "react";

/** How long iOS takes to fade out a modal. */
const FADING_MS = 500;

let lastClosed = Number.NEGATIVE_INFINITY;

/**
 * iOS drops a modal that opens while another is still closing, such as a dialog opened from a menu.
 */
export function useOverlayTurn(visible: boolean): boolean {
  const [isTurn, setTurn] = useState(false);
  useEffect(() => {
    if (!visible) return;
    const timer = setTimeout(() => setTurn(true), lastClosed + FADING_MS - performance.now());
    return () => {
      clearTimeout(timer);
      setTurn(false);
      lastClosed = performance.now();
    };
  }, [visible]);
  return visible && isTurn;
}

/** A system picker that opens over a fading menu would be dismissed with it. */
export function afterOverlay(open: () => void): void {
  setTimeout(open, FADING_MS);
}
