import type { ReactElement } from "react";

/** Draws a whole SVG document in a square box; the drawing's current colour is `color`. */
export type IconDrawing = (props: { xml: string; size: number; color: string }) => ReactElement;
