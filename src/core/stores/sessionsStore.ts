import { createStore, type StoreApi } from "zustand/vanilla";
import type { Session } from "../contract/session";
import { type Keyed, keyed, withKey, withoutKey } from "../keyed";

export type SessionsState = {
  byId: Keyed<Session>;
  /** In the order in which the sessions first came in. */
  ids: readonly string[];
  /** By session; what a hint holds is its writer's choice. */
  localExecHints?: Keyed<unknown>;
  /** Writes the records as they are. Those that the service returned go through `putFetchedSessions`. */
  upsertSessions(sessions: readonly Session[]): void;
  removeSession(sessionId: string): void;
};

export type SessionsStore = StoreApi<SessionsState>;

export function createSessionsStore(): SessionsStore {
  return createStore<SessionsState>()((set) => ({
    byId: keyed(),
    ids: [],
    upsertSessions: (sessions) =>
      set((state) => {
        const byId = keyed(state.byId);
        const added: string[] = [];
        let changed = false;
        for (const session of sessions) {
          const held = byId[session.session_id];
          if (held === session) continue;
          if (!held) added.push(session.session_id);
          byId[session.session_id] = session;
          changed = true;
        }
        if (!changed) return state;
        return { byId, ids: added.length > 0 ? [...state.ids, ...added] : state.ids };
      }),
    removeSession: (sessionId) =>
      set((state) =>
        state.byId[sessionId]
          ? {
              byId: withoutKey(state.byId, sessionId),
              ids: state.ids.filter((id) => id !== sessionId),
            }
          : state,
      ),
  }));
}

/** A hint that is empty or absent deletes the session's. */
export function setLocalExecHint(store: SessionsStore, sessionId: string, hint?: unknown): void {
  store.setState((state) => {
    const hints = state.localExecHints ?? keyed();
    if (hint) {
      return hints[sessionId] === hint
        ? state
        : { localExecHints: withKey(hints, sessionId, hint) };
    }
    return sessionId in hints ? { localExecHints: withoutKey(hints, sessionId) } : state;
  });
}

export const selectSession = (sessionId: string) => (state: SessionsState) => state.byId[sessionId];

export const selectLocalExecHint = (sessionId: string) => (state: SessionsState) =>
  state.localExecHints?.[sessionId];
