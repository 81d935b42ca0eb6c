import type { Hub } from "../realtime/hub";
import type { ServiceSession } from "../sessions/serviceSession";
import type { Sessions } from "../sessions/sessions";

const waits = (session: ServiceSession) => session.state === "waiting";

/** Unread notifications: one for each session that waits for its user's answer. */
export class Notifications {
  constructor(
    private readonly sessions: Sessions,
    private readonly hub: Pick<Hub, "tellUser">,
  ) {}

  unread(userId: string): number {
    return this.sessions.ownedBy(userId).filter(waits).length;
  }

  /** Tells users from now on when a session begins or ceases to wait. */
  follow(userIds: readonly string[]): void {
    const waiting = new Set(userIds.flatMap((id) => this.sessions.ownedBy(id).filter(waits)));
    this.sessions.listen((session, { stream }) => {
      if (stream !== "session_state" || waits(session) === waiting.has(session)) return;
      if (waits(session)) {
        waiting.add(session);
        const payload = { notification_id: `ntf_${session.id}`, kind: "approval" };
        this.hub.tellUser(session.ownerId, "notify.created", payload);
      } else {
        waiting.delete(session);
        const payload = { unread_count: this.unread(session.ownerId) };
        this.hub.tellUser(session.ownerId, "notify.read", payload);
      }
    });
  }
}
