import type { StoreApi } from "zustand/vanilla";

/** Puts a store back to its state at creation; its actions stay. So nothing of one user is left for the next. */
export function resetStore<T>(store: StoreApi<T>): void {
  store.setState(store.getInitialState(), true);
}
