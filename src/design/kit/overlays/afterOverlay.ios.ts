import { FADING_MS } from "./useOverlayTurn.ios";

/** A picker that is laid over a fading menu would go away with it. */
export function afterOverlay(open: () => void): void {
  setTimeout(open, FADING_MS);
}
