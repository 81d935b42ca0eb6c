/**
 * In a browser a previewed page lies in a frame of another origin, so the service puts a script into
 * it that speaks with the app. The app keeps the page's history: a frame left to itself would add a
 * step to the browser's own Back with every link.
 */

/** From the page. */
export type FrameReport =
  /** The page is there, with this address and HTTP status. */
  | { kind: "status"; url: string; status: number }
  /** The page has changed its address by itself, without a load. */
  | { kind: "location"; url: string }
  /** Something was pressed that leads to another page: nothing happens until the app has answered. */
  | { kind: "open_window"; url: string }
  /** A key was pressed that the page leaves to the app: Escape. */
  | { kind: "key" };

/** To the page: it gives way to another. */
export type FrameOrder = { kind: "navigate"; url: string };
