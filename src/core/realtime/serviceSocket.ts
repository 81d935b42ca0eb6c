import type { RealtimeFrame } from "../contract/frames";
import type { Runtime, SocketClose, SocketConnection } from "../ports";
import type { CloseWith } from "./wire";

export type ServiceSocketHandlers = {
  opened(): void;
  received(text: string): void;
  closed(close: SocketClose): void;
};

/** One attempt at a connection. Once it has ended, a late word of the platform's socket is not passed on. */
export class ServiceSocket {
  ended = false;
  private open = false;
  private readonly startedAt: number;
  private readonly startedAtWall: number;
  private readonly conn: SocketConnection;

  /** Throws when the platform makes no socket. */
  constructor(
    private readonly runtime: Pick<Runtime, "socket" | "scheduler">,
    private readonly wallNow: () => number,
    url: string,
    handlers: ServiceSocketHandlers,
  ) {
    this.startedAt = runtime.scheduler.now();
    this.startedAtWall = wallNow();
    this.conn = runtime.socket(url, {
      onOpen: () => {
        if (this.ended) return;
        this.open = true;
        handlers.opened();
      },
      onMessage: (text) => {
        if (!this.ended) handlers.received(text);
      },
      onClose: (close) => {
        if (this.ended) return;
        this.ended = true;
        handlers.closed(close);
      },
    });
  }

  /** A sleeping phone may stop the monotonic clock, so the wall clock counts too. */
  get ageMs(): number {
    const { scheduler } = this.runtime;
    return Math.max(scheduler.now() - this.startedAt, this.wallNow() - this.startedAtWall);
  }

  /** False when the frame can't go out now; nothing is queued. */
  send(frame: RealtimeFrame): boolean {
    if (!this.open || this.ended) return false;
    try {
      this.conn.send(JSON.stringify(frame));
      return true;
    } catch {
      return false;
    }
  }

  close({ code, reason }: CloseWith): void {
    this.ended = true;
    try {
      this.conn.close(code, reason);
    } catch {
      // It is gone either way.
    }
  }
}
