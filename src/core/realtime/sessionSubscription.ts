import { AbortFlag } from "../api/abortFlag";
import { ApiError, ZhEnError } from "../api/errors";
import type { AckData, RealtimeEvent, RealtimeFrame } from "../contract/frames";
import type { FetchMessagesResponse } from "../contract/messaging";
import type { SessionEvent } from "../contract/session";
import { hasSeq } from "../hasSeq";
import { callOut } from "../listeners";
import type { Scheduler } from "../ports";
import type { HistoryWindow } from "../stores/eventsStore";
import { Timer } from "../timer";
import type { Cooldown } from "./cooldown";
import { isWindowReply, olderPage, tailPage } from "./historyWindow";
import type { RealtimeClientOptions } from "./realtimeOptions";

/** What a backfill failed with when asking again won't help. */
const FATAL_BACKFILL_CODES: readonly string[] = [
  "NOT_FOUND",
  "FORBIDDEN",
  "PERMISSION_DENIED",
  "UNAUTHENTICATED",
  "INVALID_ARGUMENT",
];

/** Whether the history can't be had at all. After any other failure the client tries again by itself. */
export const endsBackfill = (error: unknown): boolean =>
  error instanceof ApiError && FATAL_BACKFILL_CODES.includes(error.code);

const MAX_PAGES = 1000;

export type SessionSubscriptionHandlers = {
  /** Every event of the log, once and in order; `backfill` tells whether HTTP or the socket delivered it. */
  onPersistent(event: SessionEvent, meta: { backfill: boolean }): void;
  onWindow?(window: HistoryWindow): void;
  onOlder?(events: SessionEvent[], window: HistoryWindow): void;
  /** What is handed over next is a part of what was missed: the rest is still to be fetched. */
  onMoreToCome?(): void;
  /** The socket follows the session from here on. Live text that came before may be lost. */
  onSubscribed?(): void;
  onEphemeral?(event: RealtimeEvent): void;
  onSessionState?(state: string, event: RealtimeEvent): void;
  onBackfillDone?(report: { delivered: number }): void;
  onError?(error: Error): void;
};

export type SubscribeOptions = {
  /** Begin with the end of the history instead of the whole. */
  tail?: boolean;
  /** What the caller already holds. */
  window?: Pick<HistoryWindow, "minSeq" | "hasMoreBefore">;
};

export type OlderReport = { delivered: number; hasMoreBefore: boolean };

/** What a subscription uses of its client. */
export type SubscriptionPorts = Pick<RealtimeClientOptions, "fetchSince" | "fetchWindow"> & {
  scheduler: Scheduler;
  cooldown: Cooldown;
  maxRefillAttempts: number;
  refillDelayMs: number;
  refillMaxMs: number;
  /** Counts the connections. */
  connectionNumber(): number;
  closed(): boolean;
  /** False when there is no connection. */
  send(frame: RealtimeFrame): boolean;
  subscribe(subscriptions: SessionSubscription[]): void;
};

/** How a backfill ended; nothing when nobody is interested any more. */
type FillEnd = { repeat: boolean; rateLimited: boolean } | undefined;

/**
 * Hands over one session's log without a gap. It catches up over HTTP, then listens on the socket
 * from there, and goes back to HTTP for whatever the socket left out.
 */
export class SessionSubscription {
  /** The last event handed over in unbroken order. */
  lastSeq: number;
  /** The first backfill has ended, so that the socket may take over. */
  ready = false;
  /** It was subscribed on some socket. */
  subscribed = false;
  windowMinSeq: number | null;
  hasMoreBefore: boolean;
  private ended = false;
  private tailPending: boolean;
  /** Events that wait for one below them. */
  private readonly pending = new Map<number, SessionEvent>();
  private filling: Promise<void> | undefined;
  /** Aborts when the latest backfill has ended, or nobody waits for it any more. */
  private backfill = new AbortFlag();
  /** The backfill under way when the app came back, maybe on a line that had died meanwhile. */
  private onReturn: AbortFlag | undefined;
  /** A backfill has to follow: none has ended well since one was asked for, or it left something out. */
  private behind = true;
  private older: Promise<OlderReport> | undefined;
  private readonly refillTimer: Timer;
  /** Backfills in a row that left a gap and delivered nothing. */
  private stalled = 0;
  /** Backfills in a row that failed. */
  private failures = 0;
  private ackedSeq = 0;
  private readSeq = 0;
  private sentReadSeq = 0;

  constructor(
    private readonly ports: SubscriptionPorts,
    readonly sessionId: string,
    lastSeq: number,
    readonly handlers: SessionSubscriptionHandlers,
    { tail = false, window }: SubscribeOptions = {},
  ) {
    this.lastSeq = lastSeq;
    this.tailPending = tail && lastSeq === 0 && ports.fetchWindow !== undefined;
    this.windowMinSeq = window?.minSeq ?? null;
    this.hasMoreBefore = this.windowMinSeq !== null && window?.hasMoreBefore === true;
    this.refillTimer = new Timer(ports.scheduler);
  }

  end(): void {
    this.ended = true;
    this.refillTimer.stop();
    this.backfill.abort();
  }

  /** The client was closed. */
  rest(): void {
    this.refillTimer.stop();
  }

  /** The client is open again: whatever the closing put off takes place now. */
  goOn(): void {
    if (this.behind) void this.fill();
  }

  /** The app is back after a while. It takes seconds to learn whether the connection has outlived that. */
  returned(): void {
    // Not by `fill`: maybe nothing is missing, and if this fails in an outage, the next connection asks anew.
    this.filling ??= this.runFill();
    this.onReturn = this.backfill;
  }

  /** A new connection knows nothing of this session. */
  async resume(): Promise<void> {
    if (this.backfill === this.onReturn) this.giveUp();
    this.ackedSeq = 0;
    this.sentReadSeq = 0;
    if (!this.ready) {
      if (!this.refillTimer.waiting) void this.fill();
      return;
    }
    const connection = this.ports.connectionNumber();
    await this.fill();
    if (!this.ended && connection === this.ports.connectionNumber()) this.ports.subscribe([this]);
  }

  accept(event: SessionEvent): void {
    if (event.seq > this.lastSeq) this.pending.set(event.seq, event);
    const before = this.lastSeq;
    this.drain(false);
    if (this.ended) return;
    const moved = this.lastSeq > before;
    if (moved) {
      this.stalled = 0;
      if (this.pending.size === 0 && !this.filling) this.refillTimer.stop();
    }
    if (this.pending.size > 0 && (moved || !this.refillTimer.waiting)) void this.fill();
    if (moved) this.ack();
  }

  /** Fetches what is missing. One backfill runs at a time; asking again joins it. Never rejects. */
  fill(): Promise<void> {
    this.behind = true;
    this.filling ??= this.runFill();
    return this.filling;
  }

  /** The same for what has only just happened: a backfill under way may be too old to bring it. */
  async fillAgain(): Promise<void> {
    await this.filling;
    await this.fill();
  }

  /** Tells the service how far this client has come. */
  reportProgress(): void {
    this.ack();
    this.flushRead();
  }

  markRead(seq: number): void {
    if (seq <= this.readSeq) return;
    this.readSeq = seq;
    this.flushRead();
  }

  loadOlder(): Promise<OlderReport> {
    const { fetchWindow } = this.ports;
    const before = this.windowMinSeq;
    if (!fetchWindow || !this.hasMoreBefore || before === null) {
      return Promise.resolve({ delivered: 0, hasMoreBefore: false });
    }
    this.older ??= this.readOlder(fetchWindow, before).finally(() => {
      this.older = undefined;
    });
    return this.older;
  }

  /** Whether the loaded history now reaches back to `seq`. */
  async loadOlderUntil(seq: number): Promise<boolean> {
    while (this.windowMinSeq !== null && this.windowMinSeq > seq) {
      const before = this.windowMinSeq;
      if (!this.hasMoreBefore) return false;
      await this.loadOlder();
      if (this.ended || this.windowMinSeq === before) return false;
    }
    return true;
  }

  /** Has the next `fill` ask anew: a request on a dead line may hang for a minute. */
  private giveUp(): void {
    this.backfill.abort();
    this.filling = undefined;
  }

  private async runFill(): Promise<void> {
    // Whoever waited for the one before may ask for this one after the end.
    if (this.ended) return;
    this.refillTimer.stop();
    const start = this.lastSeq;
    const backfill = new AbortFlag();
    this.backfill = backfill;
    const end = await this.catchUp(start, backfill);
    // Whoever waits for one that was given up waits for the next.
    if (this.backfill !== backfill) return this.filling;
    backfill.abort();
    this.filling = undefined;
    if (!end || this.ended) return;
    this.behind = end.repeat;
    // A session whose history can't be had is still worth following live.
    if (!this.ready && !this.tailPending) {
      this.ready = true;
      this.ports.subscribe([this]);
    }
    if (!end.repeat || this.ports.closed()) return;
    if (this.lastSeq > start) void this.fill();
    else this.refillTimer.start(this.refillDelay(end.rateLimited), () => void this.fill());
  }

  private async catchUp(start: number, backfill: AbortFlag): Promise<FillEnd> {
    let delivered = 0;
    let more = false;
    try {
      for (let page = 0; page < MAX_PAGES; page += 1) {
        if (!(await this.coolDown(backfill))) return undefined;
        const from = this.lastSeq;
        const tail = this.tailPending ? this.ports.fetchWindow : undefined;
        const reply = await (tail
          ? tail(this.sessionId, { tail: true })
          : this.ports.fetchSince(this.sessionId, from, backfill));
        if (backfill.aborted) return undefined;
        this.tailPending = false;
        if (tail && isWindowReply(reply)) {
          delivered += this.applyTail(reply);
          break;
        }
        for (const event of reply.messages ?? []) {
          if (hasSeq(event) && event.seq > this.lastSeq) this.pending.set(event.seq, event);
        }
        more = reply.has_more === true;
        if (more) {
          this.behind = true;
          callOut(this.handlers.onMoreToCome);
        }
        delivered += this.drain(true);
        if (backfill.aborted) return undefined;
        if (!more || this.lastSeq === from) break;
      }
    } catch (error) {
      return backfill.aborted ? undefined : this.fillFailed(error);
    }
    this.failures = 0;
    if (this.pending.size > 0 && this.lastSeq === start) {
      this.stalled += 1;
      if (this.stalled >= this.ports.maxRefillAttempts) delivered += this.skipHole();
    }
    if (backfill.aborted) return undefined;
    const moved = this.lastSeq > start;
    if (moved) this.stalled = 0;
    this.ack();
    callOut(this.handlers.onBackfillDone, { delivered });
    // Past a skipped hole, or past the page limit, the service may hold more than was asked for.
    return { repeat: this.pending.size > 0 || (more && moved), rateLimited: false };
  }

  /** False when nobody waits for the history any more. */
  private async coolDown(backfill: AbortFlag): Promise<boolean> {
    const waits = this.ports.cooldown.remainingMs > 0;
    await this.ports.cooldown.wait();
    return !backfill.aborted && !(waits && this.ports.closed());
  }

  private fillFailed(error: unknown): FillEnd {
    if (this.ports.cooldown.noteRateLimited(error)) return { repeat: true, rateLimited: true };
    if (!this.behind) return { repeat: false, rateLimited: false };
    this.failures += 1;
    const fatal = endsBackfill(error);
    if (fatal || this.failures === 1) {
      callOut(this.handlers.onError, error instanceof Error ? error : new Error(String(error)));
    }
    return { repeat: !fatal, rateLimited: false };
  }

  private refillDelay(rateLimited: boolean): number {
    const { cooldown, refillDelayMs, refillMaxMs } = this.ports;
    const doublings = Math.max(0, Math.max(this.stalled, this.failures) - 1);
    const delay = rateLimited ? 0 : Math.min(refillMaxMs, refillDelayMs * 2 ** doublings);
    return Math.max(cooldown.remainingMs, delay);
  }

  private skipHole(): number {
    const from = this.lastSeq + 1;
    const to = Math.min(...this.pending.keys()) - 1;
    callOut(
      this.handlers.onError,
      new ZhEnError({
        zh: `seq ${from}～${to} 补拉不到，已跳过`,
        en: `Couldn’t fetch seq ${from}–${to}; skipped`,
      }),
    );
    if (this.ended) return 0;
    this.lastSeq = to;
    return this.drain(true);
  }

  /** Hands over what follows without a gap, and returns how many events that were. */
  private drain(backfill: boolean): number {
    let delivered = 0;
    for (;;) {
      const event = this.pending.get(this.lastSeq + 1);
      if (!event) break;
      this.pending.delete(event.seq);
      this.lastSeq = event.seq;
      delivered += 1;
      callOut(this.handlers.onPersistent, event, { backfill });
      if (this.ended) return delivered;
    }
    for (const seq of this.pending.keys()) {
      if (seq <= this.lastSeq) this.pending.delete(seq);
    }
    return delivered;
  }

  private applyTail(reply: FetchMessagesResponse): number {
    const { events, top, window } = tailPage(reply);
    this.windowMinSeq = window.minSeq;
    this.hasMoreBefore = window.hasMoreBefore;
    callOut(this.handlers.onWindow, window);
    let delivered = 0;
    for (const event of events) {
      if (this.ended) return delivered;
      if (event.seq <= this.lastSeq) continue;
      this.lastSeq = event.seq;
      delivered += 1;
      callOut(this.handlers.onPersistent, event, { backfill: true });
    }
    if (this.ended) return delivered;
    this.lastSeq = Math.max(this.lastSeq, top);
    return delivered + this.drain(true);
  }

  private async readOlder(
    fetchWindow: NonNullable<RealtimeClientOptions["fetchWindow"]>,
    before: number,
  ): Promise<OlderReport> {
    await this.ports.cooldown.wait();
    if (this.ended) return { delivered: 0, hasMoreBefore: false };
    let reply: FetchMessagesResponse;
    try {
      reply = await fetchWindow(this.sessionId, { before_seq: before });
    } catch (error) {
      this.ports.cooldown.noteRateLimited(error);
      throw error;
    }
    if (this.ended || this.windowMinSeq !== before) {
      return { delivered: 0, hasMoreBefore: this.hasMoreBefore };
    }
    const { events, window } = olderPage(reply, before);
    this.windowMinSeq = window.minSeq;
    this.hasMoreBefore = window.hasMoreBefore;
    callOut(this.handlers.onOlder, events, window);
    return { delivered: events.length, hasMoreBefore: this.hasMoreBefore };
  }

  private ack(): void {
    if (!this.ready || this.lastSeq <= this.ackedSeq) return;
    const data: AckData = { session_id: this.sessionId, max_seq: this.lastSeq };
    if (this.ports.send({ type: "ack", data })) this.ackedSeq = this.lastSeq;
  }

  private flushRead(): void {
    if (!this.ready || this.readSeq <= this.sentReadSeq) return;
    const data = { session_id: this.sessionId, read_seq: this.readSeq };
    if (this.ports.send({ type: "read", data })) this.sentReadSeq = this.readSeq;
  }
}
