import type { QueuedMessage } from "../rows/timelineItem";

/** What can be done with a message that waits in the queue. An action that isn't there isn't offered. */
export type QueueActions = {
  /** Into the running turn, now. */
  steer?(clientMsgId: string): void;
  /** Back into the composer. */
  edit(message: QueuedMessage): void;
  sideChat?(message: QueuedMessage): void;
  remove(clientMsgId: string): void;
};
