import {
  type ConnectedData,
  parseFrame,
  type RealtimeErrorData,
  type RealtimeEvent,
  type RealtimeFrame,
  type ToolOutputChunk,
} from "@/core/contract/frames";
import { isRecord } from "@/core/contract/outsideData";
import type { Sessions } from "../sessions/sessions";
import { sparse } from "../sparse";
import { type ToolOutputs, toolOutputKey } from "../toolOutputs/toolOutputs";
import type { Trouble } from "../trouble";

/** Whoever follows a tool call's output has to ask for it again within this time. */
const OUTPUT_LASTS_MS = 60_000;

/** The service's end of a socket, whatever carries it. */
export type ServiceSocket = {
  send(text: string): void;
  close(code: number, reason: string): void;
};

/** What a connection needs of the service around it. */
export type ConnectionPorts = {
  sessions: Sessions;
  trouble: Trouble;
  toolOutputs: ToolOutputs;
  now(): number;
  heartbeatMs: number;
  /** Whether a new subscriber is told what was streamed before. */
  repeatsText(): boolean;
  userOf(token: string | undefined): string | undefined;
  acknowledged(sessionId: string, seq: number): void;
};

/** One client on the socket: who it is, what it follows, and what it is told. */
export class Connection {
  userId: string | undefined;
  token: string | undefined;
  /** Neither answers nor sends, and doesn't close: what a dead network path looks like. */
  silent = false;
  private readonly sessionIds = new Set<string>();
  private readonly projectIds = new Set<string>();
  /** An event that is kept back until the next one of its session has gone out. */
  private readonly late = new Map<string, RealtimeEvent>();
  /** The outputs of tool calls that this client follows, and until when it needn't renew that. */
  private readonly outputs = new Map<string, number>();
  private pings = 0;
  /** The id of a ping that hasn't come back yet. */
  private awaited: string | undefined;

  constructor(
    private readonly socket: ServiceSocket,
    private readonly ports: ConnectionPorts,
  ) {}

  receive(text: string): void {
    if (this.silent) return;
    const frame = parseFrame(text);
    if (!frame) return;
    const data = frame.data ?? {};
    if (frame.type === "connect") this.connect(frame.id, data);
    else if (this.userId === undefined) this.refuse(frame.id);
    else if (frame.type === "subscribe") this.subscribe(this.userId, frame.id, data);
    else if (frame.type === "unsubscribe") this.unsubscribe(data);
    else if (frame.type === "ping") this.send({ type: "pong", ...answerTo(frame.id), data });
    else if (frame.type === "pong") {
      if (frame.id === this.awaited) this.awaited = undefined;
    } else if (frame.type === "ack") {
      this.ports.acknowledged(String(data.session_id), Number(data.max_seq));
    } else if (frame.type.startsWith("tool_output_")) {
      this.toolOutput(this.userId, frame.type, frame.id, data);
    }
  }

  /** Passes an event on, if this client follows what it is about. */
  deliver(ownerId: string, projectId: string | undefined, event: RealtimeEvent): void {
    if (ownerId !== this.userId) return;
    if (event.stream === "session_state") {
      // A session outside every project has no other way to be heard of.
      const followed = projectId === undefined || this.projectIds.has(projectId);
      if (followed || this.sessionIds.has(event.session_id)) this.sendEvent(event);
    } else if (event.stream === "user") {
      this.sendEvent(event);
    } else if (this.sessionIds.has(event.session_id)) {
      if (event.stream === "persistent") this.sendLive(event);
      else this.sendEvent(event);
    }
  }

  /** A piece of what a tool call writes. */
  deliverOutput(event: RealtimeEvent): void {
    const chunk = event.payload as ToolOutputChunk;
    const key = toolOutputKey({ session_id: event.session_id, tool_call_id: chunk.tool_call_id });
    if ((this.outputs.get(key) ?? 0) <= this.ports.now()) return;
    this.sendEvent(event);
    if (this.ports.toolOutputs.takeTrouble("repeat")) this.sendEvent(event);
  }

  fail(error: RealtimeErrorData): void {
    this.send({ type: "error", data: { ...error } });
  }

  /** Asks for a sign of life. Whoever left the last one unanswered is gone. */
  ping(): void {
    if (this.silent) return;
    if (this.awaited !== undefined) {
      this.close(1011, "no pong");
      return;
    }
    this.pings += 1;
    this.awaited = `s${this.pings}`;
    this.send({ type: "ping", id: this.awaited });
  }

  close(code: number, reason = ""): void {
    this.socket.close(code, reason);
  }

  private connect(id: string | undefined, data: Record<string, unknown>): void {
    this.token = typeof data.token === "string" ? data.token : undefined;
    this.userId = this.ports.userOf(this.token);
    if (this.userId === undefined) {
      this.refuse(id);
      return;
    }
    const connected: ConnectedData = { heartbeat_interval_ms: this.ports.heartbeatMs };
    this.send({ type: "connected", ...answerTo(id), data: connected });
  }

  private refuse(id: string | undefined): void {
    this.send({ type: "error", ...answerTo(id), data: { code: "UNAUTHENTICATED" } });
    this.close(1008, "unauthenticated");
  }

  private toolOutput(
    userId: string,
    type: string,
    id: string | undefined,
    data: Record<string, unknown>,
  ): void {
    const { toolOutputs, sessions, now } = this.ports;
    const ref = {
      session_id: String(data.session_id),
      tool_call_id: String(data.tool_call_id),
    };
    const key = toolOutputKey(ref);
    if (type === "tool_output_unsubscribe") this.outputs.delete(key);
    else if (type === "tool_output_ack") toolOutputs.acks.set(key, Number(data.offset));
    else if (type === "tool_output_subscribe") {
      const snapshot = sessions.find(userId, ref.session_id) && toolOutputs.snapshot(ref);
      const code = toolOutputs.takeTrouble("unsupported") ? "NOT_IMPLEMENTED" : "INVALID_ARGUMENT";
      if (!snapshot || code === "NOT_IMPLEMENTED") {
        this.send({ type: "error", ...answerTo(id), data: { code } });
        return;
      }
      this.outputs.set(key, now() + OUTPUT_LASTS_MS);
      this.sendEvent(snapshot);
    }
  }

  /** Replay and live follow each other in one step, so that nothing can fall between them. */
  private subscribe(userId: string, id: string | undefined, data: Record<string, unknown>): void {
    const subscriptions = Array.isArray(data.subscriptions) ? data.subscriptions : [];
    this.send({ type: "subscribed", ...answerTo(id) });
    for (const subscription of subscriptions) {
      if (!isRecord(subscription)) continue;
      if (typeof subscription.project_id === "string") this.projectIds.add(subscription.project_id);
      if (typeof subscription.session_id === "string") {
        this.follow(userId, subscription.session_id, Number(subscription.since_seq) || 0);
      }
    }
  }

  private follow(userId: string, sessionId: string, since: number): void {
    const session = this.ports.sessions.find(userId, sessionId);
    if (!session) {
      this.fail({ code: "NOT_FOUND", session_id: sessionId });
      return;
    }
    this.sessionIds.add(sessionId);
    for (const event of session.log.after(since)) {
      this.sendEvent({ stream: "persistent", ...event });
    }
    const partials = this.ports.repeatsText() ? session.partials.values() : [];
    for (const { type, payload } of partials) {
      this.sendEvent({ stream: "ephemeral", session_id: sessionId, type, payload });
    }
    if (session.queue.length > 0) this.sendEvent(queueEvent(sessionId, session.queue));
  }

  private unsubscribe(data: Record<string, unknown>): void {
    const remove = (ids: unknown, from: Set<string>) => {
      if (Array.isArray(ids)) for (const id of ids) from.delete(id);
    };
    remove(data.session_ids, this.sessionIds);
    remove(data.project_ids, this.projectIds);
  }

  private sendLive(event: RealtimeEvent): void {
    const kept = this.late.get(event.session_id);
    this.late.delete(event.session_id);
    const action = this.ports.trouble.takeEvent(event.seq ?? 0);
    if (action === "late") this.late.set(event.session_id, event);
    else if (action !== "omit") this.sendEvent(event);
    if (action === "repeat") this.sendEvent(event);
    if (kept) this.sendEvent(kept);
  }

  private sendEvent(event: RealtimeEvent): void {
    this.send({ type: "event", data: { ...event } });
  }

  private send(frame: RealtimeFrame): void {
    if (!this.silent) this.socket.send(JSON.stringify(sparse(frame)));
  }
}

export function queueEvent(sessionId: string, items: readonly unknown[]): RealtimeEvent {
  const payload = { status: "queue_changed", queue: { items: [...items] } };
  return { stream: "ephemeral", session_id: sessionId, type: "status", payload };
}

const answerTo = (id: string | undefined) => (id === undefined ? {} : { id });
