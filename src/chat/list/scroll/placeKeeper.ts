/** What is to stay where it is: a row or, without a key, what somebody reads. */
export type Kept = {
  key?: string;
  /** Its upper end is, not its lower one. */
  byTop?: boolean;
};

/** Keeps a row in its place while others come, go and grow. */
export type PlaceKeeper = {
  /** How far the list is scrolled right now; the list itself tells of a scroll only a moment later. */
  offset(): number | undefined;
  /** Nothing is kept while the list follows its newest end. */
  keep(kept: Kept | undefined): void;
  /**
   * Where a row stands, counted from the newest end. Unlike `RowHeights` this knows of rows that have only
   * just come; unknown for a row that isn't mounted, and while the list is covered.
   */
  placeOf(key: string): { offset: number; length: number } | undefined;
  /** Makes up at once for what has come, gone and grown since the last frame. */
  restore(): void;
  /** The app has scrolled the list: whatever is to stay stands right now. */
  placed(): void;
};
