import { fieldsOf } from "@/core/contract/outsideData";
import type { LocalService } from "../localService";
import type { ServiceSession } from "../sessions/serviceSession";
import type { NoticeKind } from "./noticeKinds";
import type { NewNotice } from "./notifications";

/** By the word with which a turn ends. One that the user has stopped is no news. */
const ENDS: ReadonlyMap<unknown, NoticeKind> = new Map([
  ["turn_completed", "session_completed"],
  ["run_failed", "session_failed"],
  ["run_interrupted", "session_interrupted"],
]);

const UNTITLED = { zh: "未命名会话", en: "Untitled session" };

export const isWaiting = (session: ServiceSession) => session.state === "waiting";

/** What a waiting session tells of, by the last thing that it asked for. */
export function waitingKind({ log }: ServiceSession): NoticeKind {
  const asked = log.after(0).findLast(({ type }) => type === "approval");
  return asked?.payload.kind === "question" ? "question" : "approval";
}

const refOf = ({ id }: ServiceSession) => `session:${id}`;

export const noticeOf = (session: ServiceSession, kind: NoticeKind): NewNotice => ({
  kind,
  ref: refOf(session),
  name: session.record.title || UNTITLED,
});

/** Tells users from now on when a session needs them, has finished or has failed. */
export function followSessions(service: LocalService): void {
  const { accounts, sessions, notifications, scheduleRuns } = service;
  const waiting = new Set(
    accounts.all.flatMap(({ user_id }) => sessions.ownedBy(user_id).filter(isWaiting)),
  );
  const raise = (session: ServiceSession, kind: NoticeKind) => {
    if (session.record.surface === "assistant") return;
    notifications.raise(session.ownerId, noticeOf(session, kind));
  };

  sessions.listen((session, { stream, type, payload }) => {
    // The end of a scheduled run is the schedule's to tell, as its owner wishes.
    const scheduled = scheduleRuns.has(session);
    if (stream === "persistent" && type === "status" && !scheduled) {
      const kind = ENDS.get(fieldsOf(payload).status);
      // With a message in the queue the agent goes straight on.
      if (kind && session.queue[0]?.state !== "active") raise(session, kind);
    } else if (stream === "session_state" && isWaiting(session) !== waiting.has(session)) {
      if (isWaiting(session)) {
        waiting.add(session);
        raise(session, waitingKind(session));
      } else {
        waiting.delete(session);
        notifications.markRead(session.ownerId, { ref: refOf(session) });
      }
    }
  });
}
