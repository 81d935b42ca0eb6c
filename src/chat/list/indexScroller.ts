import type { Scheduler, TimerHandle } from "@/core/ports";

/** Heights become known on the way, so the list is asked again this many times. */
const SCROLL_RETRY_MAX = 3;
const SCROLL_RETRY_DELAY = 120;

export type IndexList = {
  scrollToIndex(place: { index: number; animated: boolean; viewPosition?: number }): void;
};

export type IndexScroller = {
  /** `find` gives the index, which may change while rows arrive; below 0 there is none. */
  scrollTo(find: () => number): void;
  isScrolling(): boolean;
  cancel(): void;
};

/** Brings a row into view, however far away it is. */
export function createIndexScroller(
  getList: () => IndexList | null,
  scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout">,
  viewPosition?: number,
): IndexScroller {
  let next: { handle: TimerHandle } | undefined;

  const ask = (find: () => number, repeats: number) => {
    next = undefined;
    const index = find();
    if (index < 0) return;
    getList()?.scrollToIndex({ index, animated: false, viewPosition });
    // The last wait is for the scroll event that still comes.
    const again = () => {
      if (repeats > 0) ask(find, repeats - 1);
      else next = undefined;
    };
    next = { handle: scheduler.setTimeout(again, SCROLL_RETRY_DELAY) };
  };
  const cancel = () => {
    if (next) scheduler.clearTimeout(next.handle);
    next = undefined;
  };

  return {
    scrollTo(find) {
      cancel();
      ask(find, SCROLL_RETRY_MAX);
    },
    isScrolling: () => next !== undefined,
    cancel,
  };
}
