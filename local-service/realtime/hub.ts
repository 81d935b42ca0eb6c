import type { RealtimeErrorData, RealtimeEvent } from "@/core/contract/frames";
import type { ServiceTokens } from "../accounts/tokens";
import type { ServiceClock } from "../clock";
import type { Sessions } from "../sessions/sessions";
import type { ToolOutputs } from "../toolOutputs/toolOutputs";
import type { Trouble } from "../trouble";
import { Connection, type ConnectionPorts, type ServiceSocket } from "./connection";

const PING_MS = 45_000;

/** What the carrier of a socket tells the service. */
export type SocketEars = {
  receive(text: string): void;
  closed(): void;
};

/** Every client on the socket. */
export class Hub {
  /** How often a client is told to ping; counts for new connections. */
  heartbeatMs = 25_000;
  /** New sockets never open, as in a network that lets none through. */
  blocked = false;
  /** Whoever subscribes a session gets only the pieces of a half-written text that are still to come. */
  piecesOnly = false;
  /** The highest number that a client confirmed, by session. */
  readonly acks = new Map<string, number>();
  private readonly connections = new Set<Connection>();

  constructor(
    private readonly clock: ServiceClock,
    private readonly sessions: Sessions,
    private readonly tokens: ServiceTokens,
    private readonly trouble: Trouble,
    private readonly toolOutputs: ToolOutputs,
  ) {
    toolOutputs.listen((event) => {
      for (const connection of this.connections) connection.deliverOutput(event);
    });
    sessions.listen((session, event) => {
      for (const connection of this.connections) {
        connection.deliver(session.ownerId, session.projectId, event);
      }
    });
  }

  get size(): number {
    return this.connections.size;
  }

  open(socket: ServiceSocket): SocketEars {
    const { scheduler } = this.clock;
    const ports: ConnectionPorts = {
      sessions: this.sessions,
      trouble: this.trouble,
      toolOutputs: this.toolOutputs,
      now: () => this.clock.wall(),
      heartbeatMs: this.heartbeatMs,
      repeatsText: () => !this.piecesOnly,
      userOf: (token) => this.tokens.userOf(token),
      acknowledged: (sessionId, seq) => {
        this.acks.set(sessionId, Math.max(seq, this.acks.get(sessionId) ?? 0));
      },
    };
    const connection = new Connection(socket, ports);
    this.connections.add(connection);
    let timer: unknown;
    const pingLater = () => {
      timer = scheduler.setTimeout(() => {
        connection.ping();
        pingLater();
      }, PING_MS);
    };
    pingLater();
    return {
      receive: (text) => connection.receive(text),
      closed: () => {
        scheduler.clearTimeout(timer);
        this.connections.delete(connection);
      },
    };
  }

  /** An event for the user and not for a session, such as "notify.created". */
  tellUser(userId: string, type: string, payload: unknown): void {
    const event: RealtimeEvent = { stream: "user", session_id: "", type, payload };
    for (const connection of this.connections) connection.deliver(userId, undefined, event);
  }

  /** Closes every socket, as at a restart: 1012 with `{"retry_after_ms":4000}`. */
  closeAll(code: number, reason?: string): void {
    for (const connection of [...this.connections]) connection.close(code, reason);
  }

  /** The open sockets fall silent without closing. */
  silence(): void {
    for (const connection of this.connections) connection.silent = true;
  }

  /** Sends an error frame; without `session_id` it concerns the connection itself. */
  fail(error: RealtimeErrorData): void {
    for (const connection of this.connections) connection.fail(error);
  }
}
