import type { Session } from "../contract/session";
import type { SessionsStore } from "./sessionsStore";

/**
 * Writes session records that the service returned. A live event may have brought a newer record
 * while the request was on its way; that one stays. A record without an id is left out.
 */
export function putFetchedSessions(store: SessionsStore, sessions: readonly Session[]): void {
  const { byId, upsertSessions } = store.getState();
  upsertSessions(
    sessions.filter((session) => {
      if (!session.session_id) return false;
      const held = byId[session.session_id];
      return !held || compareSnapshots(held, session) >= 0;
    }),
  );
}

/** Whether a session is new, or its fetched record is newer than the held one. */
export const isNews = (held: Session | undefined, fetched: Session): boolean =>
  !held || compareSnapshots(held, fetched) > 0;

/**
 * Whether a record that came live tells nothing new. Unlike a fetched one, it does so already when
 * its revision equals the held one.
 */
export function isStaleSessionSnapshot(held: Session | undefined, next: Session): boolean {
  if (!held) return false;
  const order = compareSnapshots(held, next);
  return order < 0 || (order === 0 && isNumber(held.revision) && isNumber(next.revision));
}

/** Above 0 when `next` is the newer of the two, below 0 when `held` is, 0 when they don't tell. */
function compareSnapshots(held: Session, next: Session): number {
  if (isNumber(held.revision) && isNumber(next.revision)) return next.revision - held.revision;
  const steps = [step(held.control_epoch, next.control_epoch), step(held.last_seq, next.last_seq)];
  // A new epoch may start with a shorter log, so one value that rose decides.
  if (steps.some((change) => change > 0)) return 1;
  if (steps.some((change) => change < 0)) return -1;
  return step(time(held.updated_at), time(next.updated_at));
}

function step(from: unknown, to: unknown): number {
  return isNumber(from) && isNumber(to) ? to - from : 0;
}

function time(text: unknown): number | undefined {
  return typeof text === "string" ? Date.parse(text) : undefined;
}

function isNumber(value: unknown): value is number {
  return typeof value === "number" && !Number.isNaN(value);
}
