import type { Session } from "@/core/contract/session";
import { isStaleSessionSnapshot } from "@/core/stores/fetchedSessions";
import type { SessionsStore } from "@/core/stores/sessionsStore";
import { sameData } from "../rows/sameData";

/**
 * Writes what a "session_state" event tells: the whole record where the event carries one that is
 * newer than the held one, else only the state of a session that is known.
 */
export function applySessionState(
  store: SessionsStore,
  sessionId: string,
  state: string,
  payload: unknown,
): void {
  const { byId, upsertSessions } = store.getState();
  const held = byId[sessionId];
  const snapshot = snapshotOf(sessionId, payload);
  if (snapshot && isStaleSessionSnapshot(held, snapshot)) return;
  const record = snapshot ?? held;
  if (!record) return;
  const next = { ...record, state };
  if (!sameData(held, next)) upsertSessions([next]);
}

/** The session's record, if the payload holds more of it than its id and state. */
function snapshotOf(sessionId: string, payload: unknown): Session | undefined {
  if (typeof payload !== "object" || payload === null) return undefined;
  const session = payload as Session;
  const isWhole = Object.keys(session).some((field) => field !== "session_id" && field !== "state");
  return session.session_id === sessionId && isWhole ? session : undefined;
}
