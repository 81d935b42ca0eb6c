import type { SessionsState } from "@/core/stores/sessionsStore";

/** The sessions that a session has started and that are still there, in the store's order. */
export const subSessionIds =
  (sessionId: string) =>
  ({ ids, byId }: SessionsState): readonly string[] =>
    ids.filter((id) => {
      const { parent_session_id, spawned, state } = byId[id] ?? {};
      return parent_session_id === sessionId && spawned === true && state !== "deleted";
    });
