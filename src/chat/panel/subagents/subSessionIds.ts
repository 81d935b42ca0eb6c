import type { SessionsState } from "@/core/stores/sessionsStore";

/** The sessions that a session has started, in the store's order. */
export const subSessionIds =
  (sessionId: string) =>
  ({ ids, byId }: SessionsState): readonly string[] =>
    ids.filter((id) => byId[id]?.parent_session_id === sessionId && byId[id]?.spawned === true);
