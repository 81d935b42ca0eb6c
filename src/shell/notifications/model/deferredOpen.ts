import type { NoticeTarget } from "./noticeTarget";

export type DeferredOpen = {
  open(target: NoticeTarget): void;
  /** For whenever the answer of `canOpen` may have changed. */
  flush(): void;
  clear(): void;
  pending(): boolean;
};

/** Holds a target, the latest only, until it can be opened: at a cold start the screens are yet to come. */
export function createDeferredOpen(
  canOpen: () => boolean,
  openNow: (target: NoticeTarget) => void,
): DeferredOpen {
  let held: NoticeTarget | undefined;
  const flush = () => {
    if (!held || !canOpen()) return;
    const target = held;
    held = undefined;
    openNow(target);
  };
  return {
    open(target) {
      held = target;
      flush();
    },
    flush,
    clear() {
      held = undefined;
    },
    pending: () => held !== undefined,
  };
}
