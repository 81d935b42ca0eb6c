import { createStore, type StoreApi } from "zustand/vanilla";
import { without } from "@/core/stores/without";
import type { DisplayRow } from "./displayRow";

export type RowsState = {
  bySession: Readonly<Record<string, readonly DisplayRow[]>>;
  /** By session; what a size record holds is its writer's choice. */
  sizeCache: Readonly<Record<string, unknown>>;
};

export type RowsStore = StoreApi<RowsState>;

const NO_ROWS: readonly DisplayRow[] = [];

export function createRowsStore(): RowsStore {
  return createStore<RowsState>()(() => ({ bySession: {}, sizeCache: {} }));
}

export function setSessionRows(
  store: RowsStore,
  sessionId: string,
  rows: readonly DisplayRow[],
): void {
  store.setState((state) =>
    state.bySession[sessionId] === rows
      ? state
      : { bySession: { ...state.bySession, [sessionId]: rows } },
  );
}

export function clearSessionRows(store: RowsStore, sessionId: string): void {
  store.setState((state) =>
    sessionId in state.bySession || sessionId in state.sizeCache
      ? {
          bySession: without(state.bySession, sessionId),
          sizeCache: without(state.sizeCache, sessionId),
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
