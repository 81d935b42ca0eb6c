import { browserStyle } from "./browserStyle";

/** For texts of several lines: no lone word or character on the last one. A text that is cut to one line would wrap with it. */
export const wrappedText = browserStyle({ textWrap: "var(--wrapped, pretty)" });
