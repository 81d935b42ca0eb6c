/**
 * How a page stays above the keyboard. iOS tells of the keyboard before it moves, which React
 * Native's own container follows best; elsewhere the page measures what is covered.
 */
export const pageKeyboardStrategy = (os: string): "avoiding-view" | "measure" =>
  os === "ios" ? "avoiding-view" : "measure";

/**
 * How far below the window's top a page begins that reaches down to the window's end, such as one
 * under a header. A page not yet measured has no height.
 */
export const pageKeyboardOffset = (windowHeight: number, pageHeight: number, fallback: number) =>
  pageHeight > 0 ? Math.max(0, windowHeight - pageHeight) : fallback;
