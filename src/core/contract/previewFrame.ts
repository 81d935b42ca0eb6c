/**
 * In a browser a page of the service lies in a frame of another origin, so the service puts a script
 * into it that speaks with the app. It first runs the script that the app has left in the frame's
 * name. The app keeps the page's history: a frame left to itself would add a step to the browser's own
 * Back with every link.
 */

/** From the page. */
export type FrameReport =
  /** The page is there, with this address and HTTP status. */
  | { kind: "status"; url: string; status: number }
  /** The page has changed its address by itself, without a load. */
  | { kind: "location"; url: string }
  /** Something was pressed that leads to another page: nothing happens until the app has answered. */
  | { kind: "open_window"; url: string }
  /** The page speaks to the app, as it would on a phone: with `ReactNativeWebView.postMessage`. */
  | { kind: "message"; text: string }
  /** A key was pressed that the page leaves to the app: Escape. */
  | { kind: "key" };

/** To the page. */
export type FrameOrder =
  /** It gives way to another. */
  | { kind: "navigate"; url: string }
  /** It runs a script. */
  | { kind: "run"; script: string };
