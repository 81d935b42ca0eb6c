import { browserStyle } from "./browserStyle";

/**
 * Leaves no lone word or character on the last line of a text. Not for one that is cut to a single line: it
 * would wrap.
 */
export const wrappedText = browserStyle({ textWrap: "var(--wrapped, pretty)" });
