import type { Session } from "@/core/contract/session";
import { isStaleSessionSnapshot } from "@/core/stores/fetchedSessions";
import type { SessionsStore } from "@/core/stores/sessionsStore";
import { sameData } from "../rows/sameData";

/**
 * Merges a session-state event into the sessions store. Its payload may be the session's whole
 * record, which then replaces the held one; older records and ones that tell nothing new don't.
 */
export function applySessionState(
  store: SessionsStore,
  sessionId: string,
  state: string,
  payload: unknown,
): void {
  const { byId, upsertSessions } = store.getState();
  const held = byId[sessionId];
  const snapshot = recordIn(payload, sessionId);
  if (snapshot && isStaleSessionSnapshot(held, snapshot)) return;
  const base = snapshot ?? held;
  if (!base) return;
  const next = { ...base, state };
  if (!held || !sameData(held, next)) upsertSessions([next]);
}

/** The session's record, unless the payload of a session-state event tells only the state. */
export function recordIn(payload: unknown, sessionId: string): Session | undefined {
  if (typeof payload !== "object" || payload === null) return undefined;
  // Null is absent, as it is in a record that was fetched.
  const record: Partial<Session> = Object.fromEntries(
    Object.entries(payload).filter(([, value]) => value !== null),
  );
  const tells = Object.keys(record).some((field) => field !== "session_id" && field !== "state");
  return record.session_id === sessionId && tells ? (record as Session) : undefined;
}
