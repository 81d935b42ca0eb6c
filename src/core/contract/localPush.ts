/**
 * In a browser no system receives pushes and shows them while the app is closed. In a local run the
 * local service does that in its place: an event stream brings the pushes, and the app says on which
 * badge it stands and whether its window is in front.
 */

/** A push as a phone's system would hand it to the app. */
export type LocalPush = {
  id: string;
  title?: string;
  body?: string;
  /** The service's own data; the app checks what it is. */
  wb?: unknown;
};

/** The stream's events: a push has arrived while the app is in front, or the user has pressed one. */
export type LocalPushEvent = "push" | "open";

/** What the app tells, each by itself or both together. `window` is the one that the stream belongs to. */
export type LocalPhoneState = { badge?: number; window?: string; inFront?: boolean };
