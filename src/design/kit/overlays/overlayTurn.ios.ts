import { useEffect, useState } from "react";

/** As long as the system needs to let a layer fade. */
const FADING_MS = 500;

let lastClosed = Number.NEGATIVE_INFINITY;

/** Ios drops a layer that comes while another still goes, such as the dialog that a menu's entry opens. */
export function useOverlayTurn(visible: boolean): boolean {
  const [isTurn, setTurn] = useState(false);
  useEffect(() => {
    if (!visible) return;
    const timer = setTimeout(() => setTurn(true), lastClosed + FADING_MS - Date.now());
    return () => {
      clearTimeout(timer);
      setTurn(false);
      lastClosed = Date.now();
    };
  }, [visible]);
  return visible && isTurn;
}

/** A picker that is laid over a fading menu would go away with it. */
export function afterOverlay(open: () => void): void {
  setTimeout(open, FADING_MS);
}
