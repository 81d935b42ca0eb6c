export type DeferredOpen<Target> = {
  open(target: Target): void;
  /** For whenever the answer of `canOpen` may have changed. */
  flush(): void;
  clear(): void;
  pending(): boolean;
};

/** Holds a target, the latest only, until it can be opened: at a cold start the screens are yet to come. */
export function createDeferredOpen<Target>(
  canOpen: () => boolean,
  openNow: (target: Target) => void,
): DeferredOpen<Target> {
  let held: Target | undefined;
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
