/** How the screen around the list scrolls it. */
export type TimelineHandle = {
  /**
   * To the newest item, and along with whatever comes next. If the user didn't cause it, somebody who
   * is editing a message or writing an answer stays there.
   */
  scrollToEnd(causedByUser?: boolean): void;
  /** To a row; nothing happens when it isn't in the list. */
  scrollToKey(key: string): void;
};
