import { createStore, type StoreApi } from "zustand/vanilla";
import { type Keyed, keyed, withKey, withoutKey } from "@/core/keyed";
import { NO_SUBAGENTS, type SubagentsResult } from "./subagentsResult";
import { subagentFinished } from "./subagentView";

export type SubagentsState = { bySession: Keyed<SubagentsResult> };

export type SubagentsStore = StoreApi<SubagentsState>;

export function createSubagentsStore(): SubagentsStore {
  return createStore<SubagentsState>()(() => ({ bySession: keyed() }));
}

export function setSessionSubagents(
  store: SubagentsStore,
  sessionId: string,
  result: SubagentsResult,
): void {
  store.setState((state) =>
    state.bySession[sessionId] === result
      ? state
      : { bySession: withKey(state.bySession, sessionId, result) },
  );
}

export function clearSessionSubagents(store: SubagentsStore, sessionId: string): void {
  store.setState((state) =>
    sessionId in state.bySession ? { bySession: withoutKey(state.bySession, sessionId) } : state,
  );
}

/** One and the same empty list while the session has no subagents. */
export const selectSubagentIds = (sessionId: string) => (state: SubagentsState) =>
  (state.bySession[sessionId] ?? NO_SUBAGENTS).ids;

export const selectSubagent = (sessionId: string, id: string) => (state: SubagentsState) =>
  state.bySession[sessionId]?.byId.get(id);

/** How many of those that the agent itself started are at work, or wait to be. */
export const selectRunningSubagents = (sessionId: string) => (state: SubagentsState) => {
  const { ids, byId } = state.bySession[sessionId] ?? NO_SUBAGENTS;
  return ids.filter((id) => !subagentFinished(byId.get(id)?.status ?? "done")).length;
};

export const selectLatestPlan = (sessionId: string) => (state: SubagentsState) =>
  state.bySession[sessionId]?.latestPlan;
