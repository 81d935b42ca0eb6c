import { createStore, type StoreApi } from "zustand/vanilla";
import { type Keyed, keyed, withKey, withoutKey } from "@/core/keyed";
import type { DisplayRow } from "./displayRow";

export type RowsState = {
  bySession: Keyed<readonly DisplayRow[]>;
  /** By session; what a size record holds is its writer's choice. */
  sizeCache: Keyed<unknown>;
};

export type RowsStore = StoreApi<RowsState>;

const NO_ROWS: readonly DisplayRow[] = [];

export function createRowsStore(): RowsStore {
  return createStore<RowsState>()(() => ({ bySession: keyed(), sizeCache: keyed() }));
}

export function setSessionRows(
  store: RowsStore,
  sessionId: string,
  rows: readonly DisplayRow[],
): void {
  store.setState((state) =>
    state.bySession[sessionId] === rows
      ? state
      : { bySession: withKey(state.bySession, sessionId, rows) },
  );
}

export function clearSessionRows(store: RowsStore, sessionId: string): void {
  store.setState((state) =>
    sessionId in state.bySession || sessionId in state.sizeCache
      ? {
          bySession: withoutKey(state.bySession, sessionId),
          sizeCache: withoutKey(state.sizeCache, sessionId),
        }
      : state,
  );
}

/** One and the same empty list while the session has no rows. */
export const selectRows = (sessionId: string) => (state: RowsState) =>
  state.bySession[sessionId] ?? NO_ROWS;

export const selectRowCount = (sessionId: string) => (state: RowsState) =>
  state.bySession[sessionId]?.length ?? 0;

export const selectRow = (sessionId: string, index: number) => (state: RowsState) =>
  state.bySession[sessionId]?.[index];
