import { textOf } from "@/core/contract/outsideData";
import type { Session } from "@/core/contract/session";
import { parseTime } from "../text/parseTime";

/** When something last happened in a session, as the service wrote it; else when it was created. */
export function sessionActivity(session: Session): string {
  return textOf(session.last_activity_at) ?? textOf(session.created_at) ?? "";
}

/** For sorting, latest first. Sessions of the same time keep one order on every device. */
export function byActivity(a: Session, b: Session): number {
  const [atA, atB] = [activityTime(a), activityTime(b)];
  if (atA !== atB) return atA > atB ? -1 : 1;
  if (a.session_id === b.session_id) return 0;
  return a.session_id > b.session_id ? -1 : 1;
}

/** Pinned sessions first, then by activity. */
export function bySessionOrder(a: Session, b: Session): number {
  const pinned = Number(b.pinned === true) - Number(a.pinned === true);
  return pinned || byActivity(a, b);
}

/** Sorting compares each record many times, and reading its date costs more than comparing it. */
const activityTimes = new WeakMap<Session, number>();

function activityTime(session: Session): number {
  const known = activityTimes.get(session);
  if (known !== undefined) return known;
  const time = parseTime(sessionActivity(session)) ?? Number.NEGATIVE_INFINITY;
  activityTimes.set(session, time);
  return time;
}
