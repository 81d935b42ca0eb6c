import type { StoreApi } from "zustand/vanilla";

/** Puts a store back to its state at creation; its actions stay. */
export function resetStore<T>(store: StoreApi<T>): void {
  store.setState(store.getInitialState(), true);
}
