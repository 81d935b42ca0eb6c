import type { RealtimeEvent } from "@/core/contract/frames";
import type { Session, SessionEvent } from "@/core/contract/session";
import { isoTime, type ServiceClock } from "../clock";
import { ServiceError } from "../serviceError";
import { type LiveText, ServiceSession } from "./serviceSession";
import type { EventExtras, Payload } from "./sessionLog";

type Listener = (session: ServiceSession, event: RealtimeEvent) => void;

/** All sessions. Whatever happens in one goes through here, and so reaches whoever follows it. */
export class Sessions {
  private readonly byId = new Map<string, ServiceSession>();
  private readonly listeners = new Set<Listener>();
  /** A page of a log ends after so many events, whatever was asked for. */
  longestPage = 500;

  constructor(private readonly clock: ServiceClock) {}

  /** Hears every event of every session, in order. */
  listen(listener: Listener): void {
    this.listeners.add(listener);
  }

  add(ownerId: string, fields: Session): ServiceSession {
    const session = new ServiceSession(ownerId, fields);
    this.byId.set(session.id, session);
    return session;
  }

  /** Another user's session is as good as none. */
  find(ownerId: string, id: string): ServiceSession | undefined {
    const session = this.byId.get(id);
    return session?.ownerId === ownerId && session.state !== "deleted" ? session : undefined;
  }

  get(ownerId: string, id: string): ServiceSession {
    const session = this.find(ownerId, id);
    if (!session) throw new ServiceError("NOT_FOUND");
    return session;
  }

  ownedBy(ownerId: string): ServiceSession[] {
    return [...this.byId.values()].filter(
      (session) => session.ownerId === ownerId && session.state !== "deleted",
    );
  }

  /** The session and all that its agent started, and theirs. */
  withSpawned(session: ServiceSession): ServiceSession[] {
    const spawned = this.ownedBy(session.ownerId).filter(
      ({ record }) => record.spawned && record.parent_session_id === session.id,
    );
    return [session, ...spawned.flatMap((each) => this.withSpawned(each))];
  }

  /** Writes a persistent event into the log. */
  append(
    session: ServiceSession,
    type: string,
    payload: Payload,
    extras?: EventExtras,
  ): SessionEvent {
    const messageId = payload.message_id;
    if (typeof messageId === "string") session.partials.delete(messageId);
    const event = session.log.append(type, payload, isoTime(this.clock.wall()), extras);
    this.publish(session, { stream: "persistent", ...event });
    return event;
  }

  /** Sends a partial text on; `whole` is what has come of it so far. */
  stream(session: ServiceSession, messageId: string, whole: LiveText, delta: Payload): void {
    session.partials.set(messageId, whole);
    this.ephemeral(session, whole.type, delta);
  }

  ephemeral(session: ServiceSession, type: string, payload: Payload): void {
    this.publish(session, { stream: "ephemeral", session_id: session.id, type, payload });
  }

  /** Changes the session's record and shows the new one to everybody. */
  change(session: ServiceSession, fields: Partial<Session>): void {
    const now = isoTime(this.clock.wall());
    session.change({ updated_at: now, ...fields });
    this.publish(session, stateEvent(session));
  }

  /** Gives the session something else to run with. Clients that didn't ask for it hear only of its state. */
  switch(session: ServiceSession, fields: Partial<Session>): void {
    const control_epoch = (session.record.control_epoch ?? 0) + 1;
    session.change({ updated_at: isoTime(this.clock.wall()), ...fields, control_epoch });
    const { session_id, state } = session.record;
    this.publish(session, { ...stateEvent(session), payload: { session_id, state } });
  }

  private publish(session: ServiceSession, event: RealtimeEvent): void {
    for (const listener of this.listeners) listener(session, event);
  }
}

function stateEvent(session: ServiceSession): RealtimeEvent {
  const record = session.record;
  return {
    stream: "session_state",
    session_id: session.id,
    type: record.state,
    payload: record,
  };
}
