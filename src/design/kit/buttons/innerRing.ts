import { browserStyle } from "../browserStyle";

/** For rows as wide as the card or page that clips them: their focus ring is drawn within them. */
export const innerRing = browserStyle({ outlineOffset: "-2px" });
