import type { Scheduler, TimerHandle } from "@/core/ports";

/** Heights become known on the way, so the list is asked again this many times. */
const SCROLL_RETRY_MAX = 3;
const SCROLL_RETRY_DELAY = 120;

export type IndexList = {
  scrollToIndex(place: { index: number; animated: boolean; viewPosition?: number }): void;
};

/** A row that the list can be taken to. */
type ListedRow = {
  readonly key?: string;
  /**
   * The row's current index, which changes as other rows arrive; negative when there is no such
   * row.
   */
  index(): number;
};

export type IndexScroller = {
  /** Calls `found` at the end, unless the scroll is cancelled before. */
  scrollTo(row: ListedRow, found?: () => void): void;
  /** Whether it is still on its way. */
  isScrolling(): boolean;
  cancel(): void;
};

type Options = {
  scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout" | "frame" | "cancelFrame">;
  viewPosition?: number;
  /** Scrolls an already mounted row exactly into place. Returns false if it can't. */
  place?: (row: ListedRow) => boolean;
};

/** Brings a row into view, however far away it is. */
export function createIndexScroller(
  getList: () => IndexList | null,
  { scheduler, viewPosition, place = () => false }: Options,
): IndexScroller {
  let next: { timer: TimerHandle; frame: TimerHandle } | undefined;

  const cancel = () => {
    if (next) {
      scheduler.clearTimeout(next.timer);
      scheduler.cancelFrame(next.frame);
    }
    next = undefined;
  };
  const ask = (row: ListedRow, repeats: number, found?: () => void) => {
    cancel();
    const index = row.index();
    if (index < 0) return;
    if (!place(row)) {
      getList()?.scrollToIndex({ index, animated: false, viewPosition });
    }
    const again = () => {
      if (repeats > 0) return ask(row, repeats - 1, found);
      // The last wait is for the scroll event that still comes.
      cancel();
      found?.();
    };
    next = {
      timer: scheduler.setTimeout(again, SCROLL_RETRY_DELAY),
      frame: scheduler.frame(() => settle(row)),
    };
  };
  /** Holds the row in place at every frame, since rows that mount around it would shift it. */
  const settle = (row: ListedRow) => {
    place(row);
    if (next) next.frame = scheduler.frame(() => settle(row));
  };

  return {
    scrollTo: (row, found) => ask(row, SCROLL_RETRY_MAX, found),
    isScrolling: () => next !== undefined,
    cancel,
  };
}
