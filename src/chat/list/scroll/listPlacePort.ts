import type { Ends, RowHeights } from "./rowHeights";

/** What is to stay where it is: a row or, without a key, what somebody reads. */
export type Kept = {
  key?: string;
  /** Its upper end is, not its lower one. */
  byTop?: boolean;
};

/** Where a list and its rows stand. Something in it keeps its place while rows come, go and grow. */
export type ListPlacePort = {
  /** Whether the list shows only a moment later what has been rendered, and tells later still how it stands. */
  readonly isLate: boolean;
  /** How far the list is scrolled from its newest end. */
  readonly offset: number;
  /** Whether the list has told how far it scrolled for all that has come and grown so far. */
  isTold(): boolean;
  /** Nothing is kept while the list follows its newest end, or goes to a request. */
  keep(kept: Kept | undefined): void;
  /** Where a row stands now; by a guess if it hasn't been laid out yet. */
  endsOf(key: string): Ends | undefined;
  /** From where the list stands now, whatever has come since it last told. */
  moveBy(by: number): void;
  toEnd(isAnimated?: boolean): void;
  /** Brings a row exactly to the upper edge. False if its place can't be measured. */
  show(key: string | undefined): boolean;
  /**
   * The list tells how far it is scrolled, and how far it could be; `isMoved` while a finger or a jump scrolls
   * it. Returns how far it has gone of which the app didn't know: neither by the app, nor to keep something in
   * its place.
   */
  scrolled(offset: number, isMoved: boolean, furthest: number): number;
};

export type ListPlaceInputs = {
  /** React Native's `FlatList`, once it is there. */
  list(): {
    scrollToOffset(to: { offset: number; animated: boolean }): void;
    getScrollableNode(): unknown;
  } | null;
  rows: Pick<RowHeights, "endsOf" | "furthest">;
  /** In milliseconds. */
  now(): number;
  later(run: () => void, ms: number): void;
};
