/*
 * Orders sessions newest first, by last activity or, failing that, by creation time.
 */
import type { Session } from "@/core/contract/session";

const activity = (session: Session) => String(session.last_activity_at ?? session.created_at ?? "");

/** The latest first. */
export function byActivity(a: Session, b: Session): number {
  return activity(b).localeCompare(activity(a));
}
