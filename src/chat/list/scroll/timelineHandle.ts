/** How the screen around the list scrolls it. */
export type TimelineHandle = {
  /** Scrolls to the newest item and follows what comes next. */
  scrollToEnd(): void;
  /** The user writes somewhere else: a message that is being edited no longer keeps the list. */
  pauseEdit(): void;
  /** To a row; nothing happens when it isn't in the list. */
  scrollToKey(key: string): void;
};
