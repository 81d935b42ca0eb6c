import { browserStyle } from "@/design";

/** Without this a browser doesn't keep what is read in its place while the text above finds its height. Safari lacks it. */
const keepsPlace = "overflowAnchor" in document.documentElement.style;

/**
 * The browser leaves out what can’t be seen, and guesses how high that would be. Only the last screen
 * has its true height from the beginning, so that the key "End" leads there.
 */
export const unseenText = keepsPlace
  ? browserStyle({ contentVisibility: "auto", containIntrinsicSize: "auto 2000px" })
  : {};
