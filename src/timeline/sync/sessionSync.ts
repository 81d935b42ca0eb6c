import type { OnThrown } from "@/core/contained";
import type { RealtimeEvent } from "@/core/contract/frames";
import type { SessionEvent } from "@/core/contract/session";
import type { Outbox } from "@/core/outbox/outbox";
import type { ReportPort, Scheduler } from "@/core/ports";
import { FrameBatcher } from "@/core/realtime/frameBatcher";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";
import {
  endsBackfill,
  type SessionSubscriptionHandlers,
} from "@/core/realtime/sessionSubscription";
import { applyApprovalEvents, clearApprovals } from "@/core/stores/approvalsStore";
import {
  commitStreaming,
  createStreamingTracker,
  pruneStreaming,
} from "@/core/stores/commitStreaming";
import type { CoreStores } from "@/core/stores/coreStores";
import { appendEvents, setEventsWindow, sortedEvents } from "@/core/stores/eventsStore";
import {
  createStreamingStore,
  type StreamingStore,
  selectStreamingOrder,
} from "@/core/stores/streamingStore";
import { Timer } from "@/core/timer";
import { applySessionState } from "./applySessionState";
import { currentTurn } from "./currentTurn";
import { SessionViews, type TimelineStores } from "./sessionViews";
import { type SessionSyncItem, type SyncBatch, sortBatch } from "./syncBatch";

export type SessionSyncOptions = {
  stores: Pick<CoreStores, "sessions" | "events" | "streaming" | "approvals"> & TimelineStores;
  client: Pick<RealtimeClient, "subscribeSession">;
  scheduler: Scheduler;
  /** Told of whatever throws, once for each place and message. */
  report?: Pick<ReportPort, "thrown">;
  /** Told which messages have arrived in the log. */
  outbox?: Pick<Outbox, "confirmEcho">;
  /** How long rows may wait while only a part of what was missed has come; without it each page shows at once. */
  holdBackfillRowsMs?: number;
  /** Without it, the session's record tells where a forked session begins. */
  forkLastSeq?: number;
  /** False for an opener that reads only the log: rows and subagents then wait for one that needs them. */
  deriveRows?: boolean;
  maxDelayMs?: number;
  /** Begin with the end of the history. */
  tail?: boolean;
  /** Milliseconds since the epoch. */
  wallNow?: () => number;
};

export type SessionSyncCallbacks = {
  onError?(error: Error): void;
  onBackfillDone?(report: { delivered: number }): void;
  onPersisted?(
    sessionId: string,
    events: readonly SessionEvent[],
    meta: { backfill: boolean; liveSeqs: ReadonlySet<number> },
  ): void;
  onEphemeral?(sessionId: string, events: readonly RealtimeEvent[]): void;
  onPrepended?(sessionId: string, events: readonly SessionEvent[]): void;
};

/**
 * Keeps everything that the stores hold of one session live. What the realtime client delivers is
 * collected for a frame and committed in one fixed order: log, approvals, session record, rows and
 * subagents, outbox, live text. So a text that was being written gives way to its row in the same
 * frame and nothing flickers.
 *
 * An event that throws costs only what it would have added itself. A step that fails as a whole, as
 * when a store's listener throws, doesn't stop the others; the next frame then derives all anew.
 */
export class SessionSync {
  /** One entry for each opener, even if two pass the same callbacks. */
  private readonly openers = new Set<{ callbacks: SessionSyncCallbacks }>();
  private readonly batcher: FrameBatcher<SessionSyncItem>;
  private readonly views: SessionViews;
  private readonly pageTimer: Timer;
  private readonly unsubscribe: () => void;
  private readonly stopListening: () => void;
  private readonly reported = new Set<string>();
  private tracker = createStreamingTracker();
  /** Events of the log that may still have to take live text away. */
  private unsettled: readonly SessionEvent[] = [];
  private forkLastSeq: number | undefined;
  private idle: boolean;
  private committing = false;
  private repairNeeded = false;
  private repairFailed = false;
  /** Whether the history has been fetched, and until then why not. */
  private fetched = false;
  private fetchError?: Error;

  constructor(
    private readonly options: SessionSyncOptions,
    private readonly sessionId: string,
    lastSeq: number,
  ) {
    const { stores, client, scheduler, maxDelayMs, tail } = options;
    const log = this.log();
    this.settleText(log);

    this.views = new SessionViews(
      stores,
      sessionId,
      scheduler,
      (error) => this.report(error),
      this.onThrown,
    );
    this.forkLastSeq = this.forkInForce();
    this.idle = this.isIdle();
    if (options.deriveRows !== false) this.views.rebuild(log, this.forkLastSeq, this.idle);
    this.stopListening = stores.sessions.subscribe(() => {
      // After a sign-out the record is gone, and what was emptied must stay so.
      if (this.record()) this.followRecord();
    });
    if (log.length > 0) {
      this.confirmEcho(log);
      applyApprovalEvents(stores.approvals, sessionId, log, this.onThrown);
    }

    this.batcher = new FrameBatcher(scheduler, (items) => this.commit(sortBatch(items)), {
      maxDelayMs,
      // The log may hold the events by now, so nothing but a repair shows them.
      onError: (error) => {
        this.fail(error);
        this.batcher.push({ kind: "repair" });
      },
    });
    this.pageTimer = new Timer(scheduler);
    const window = stores.events.getState().bySession[sessionId]?.window;
    this.unsubscribe = client.subscribeSession(sessionId, lastSeq, this.handlers(), {
      tail,
      window,
    });
  }

  /**
   * Adds an opener, who may bring what those before lacked. Returns what takes it out again and
   * tells how many are left. Nothing is fetched for a later opener, who would wait for that in vain:
   * it hears at once how the fetch before it went.
   */
  join(options: SessionSyncOptions, callbacks: SessionSyncCallbacks): () => number {
    const opener = { callbacks };
    this.openers.add(opener);
    if (!this.options.outbox && options.outbox) {
      this.options.outbox = options.outbox;
      this.confirmEcho(this.log());
    }
    this.options.report ??= options.report;
    if (this.options.forkLastSeq === undefined && options.forkLastSeq !== undefined) {
      this.options.forkLastSeq = options.forkLastSeq;
      this.followRecord();
    }
    if (this.options.deriveRows === false && options.deriveRows !== false) {
      this.options.deriveRows = true;
      this.rebuildViews();
    }
    this.guard(() => {
      if (this.fetched) callbacks.onBackfillDone?.({ delivered: 0 });
      else if (this.fetchError) callbacks.onError?.(this.fetchError);
    });
    return () => {
      this.openers.delete(opener);
      return this.openers.size;
    };
  }

  /** Log, rows and live text stay in the stores; open approvals belong to open sessions only. */
  close(): void {
    this.batcher.flushNow();
    this.views.release();
    this.pageTimer.stop();
    this.batcher.dispose();
    this.stopListening();
    this.unsubscribe();
    clearApprovals(this.options.stores.approvals, this.sessionId);
  }

  private handlers(): SessionSubscriptionHandlers {
    const { batcher, pageTimer, views } = this;
    const catchUp = () => {
      batcher.flushNow();
      views.release();
    };
    return {
      onPersistent: (msg, meta) => {
        batcher.push({ kind: "persistent", msg, meta });
        // What doesn't show yet needs no frame: each page is taken in while the next one is fetched.
        if (meta.backfill && views.held && !pageTimer.waiting) {
          pageTimer.start(0, () => batcher.flushNow());
        }
      },
      onWindow: (info) => batcher.push({ kind: "window", info }),
      onOlder: (msgs, info) => {
        batcher.push({ kind: "older", msgs, info });
        batcher.flushNow();
      },
      onMoreToCome: () => views.hold(this.options.holdBackfillRowsMs ?? 0),
      onSubscribed: () => {
        batcher.flushNow();
        const { streaming } = this.options.stores;
        this.tracker.cut = new Set(selectStreamingOrder(this.sessionId)(streaming.getState()));
      },
      onEphemeral: (ev) => batcher.push({ kind: "ephemeral", ev }),
      onSessionState: (state, ev) => batcher.push({ kind: "state", state, ev }),
      onBackfillDone: (report) => {
        catchUp();
        this.fetched = true;
        this.tell((callbacks) => callbacks.onBackfillDone?.(report));
      },
      onError: (error) => {
        // After any other failure the rest still comes.
        if (endsBackfill(error)) catchUp();
        this.fetchError = error;
        this.tellError(error);
      },
    };
  }

  private commit(batch: SyncBatch): void {
    const { sessionId } = this;
    const { stores } = this.options;
    const { older, fresh, ephemeral, liveSeqs, state } = batch;

    for (const window of batch.windows) setEventsWindow(stores.events, sessionId, window);
    const prepended = appendEvents(stores.events, sessionId, older);
    const reached = stores.events.getState().bySession[sessionId]?.maxSeq ?? 0;
    const appended = appendEvents(stores.events, sessionId, fresh);
    const first = appended[0]?.seq ?? Number.POSITIVE_INFINITY;

    const repaired = this.repairNeeded && this.repair();
    if (!repaired) {
      this.attempt(() => {
        const again = prepended.length > 0 || first < reached;
        applyApprovalEvents(
          stores.approvals,
          sessionId,
          again ? this.log() : appended,
          this.onThrown,
        );
      });
    }
    this.committing = true;
    if (state) {
      this.attempt(() => applySessionState(stores.sessions, sessionId, state.state, state.payload));
    }
    this.committing = false;
    this.attempt(() =>
      // A repair has taken the events in, but not yet the record that came with them.
      repaired ? this.updateViews([], false) : this.updateViews(appended, prepended.length > 0),
    );
    if (liveSeqs.size > 0) this.views.release();

    if (appended.length > 0) this.confirmEcho(appended);
    if (!repaired) this.unsettled = [...this.unsettled, ...appended];
    if (ephemeral.length > 0) this.updateText(ephemeral);
    else if (appended.length > 0) this.views.whenShown(() => this.updateText([]));
    if (this.repairNeeded && !this.repairFailed) this.batcher.push({ kind: "repair" });

    if (appended.length > 0) {
      const meta = { backfill: !appended.some((event) => liveSeqs.has(event.seq)), liveSeqs };
      this.tell((callbacks) => callbacks.onPersisted?.(sessionId, appended, meta));
    }
    if (ephemeral.length > 0) {
      this.tell((callbacks) => callbacks.onEphemeral?.(sessionId, ephemeral));
    }
    if (prepended.length > 0) {
      this.tell((callbacks) => callbacks.onPrepended?.(sessionId, prepended));
    }
  }

  /** Live text stays until the rows that follow it show, or newer text comes. */
  private updateText(ephemeral: readonly RealtimeEvent[]): void {
    const { stores, wallNow = Date.now } = this.options;
    const { unsettled } = this;
    this.unsettled = [];
    this.attempt(() => this.commitStreaming(stores.streaming, unsettled, ephemeral, wallNow()));
  }

  /** The user's own messages leave the outbox once their rows show. */
  private confirmEcho(events: readonly SessionEvent[]): void {
    this.views.whenShown(() =>
      this.guard(() => this.options.outbox?.confirmEcho(this.sessionId, events)),
    );
  }

  private updateViews(appended: readonly SessionEvent[], prepended: boolean): void {
    if (this.options.deriveRows === false) return;
    const { views } = this;
    const idle = this.isIdle();
    const first = appended[0]?.seq ?? Number.POSITIVE_INFINITY;
    if (prepended || first <= views.maxSeq || this.forkInForce() !== this.forkLastSeq) {
      this.rebuildViews();
    } else if (appended.length > 0 || idle !== this.idle) {
      this.idle = idle;
      views.append(appended, idle);
    }
  }

  private rebuildViews(): void {
    if (this.options.deriveRows === false) return;
    const forkLastSeq = this.forkInForce();
    this.idle = this.isIdle();
    this.views.rebuild(this.log(), forkLastSeq, this.idle);
    this.forkLastSeq = forkLastSeq;
  }

  /** The session's record changed; during a commit its next step takes that in. */
  private followRecord(): void {
    if (this.committing) return;
    this.attempt(() => this.updateViews([], false));
    if (this.repairNeeded && !this.repairFailed) this.batcher.push({ kind: "repair" });
  }

  /** Derives everything from the log anew. Whether that worked. */
  private repair(): boolean {
    const { approvals } = this.options.stores;
    try {
      const log = this.log();
      applyApprovalEvents(approvals, this.sessionId, log, this.onThrown);
      this.settleText(log);
      this.rebuildViews();
      this.confirmEcho(log);
      this.repairNeeded = false;
      this.repairFailed = false;
      return true;
    } catch (error) {
      this.repairFailed = true;
      this.report(error);
      return false;
    }
  }

  /** Live text goes by the log alone. What was being written when it ends is kept. */
  private settleText(log: readonly SessionEvent[]): void {
    const { streaming } = this.options.stores;
    this.unsettled = [];
    // Run over the whole log, the tracker knows every text that is finished.
    this.tracker = createStreamingTracker();
    this.commitStreaming(createStreamingStore(), log, [], 0);
    const { events, started, turn } = currentTurn(log);
    this.commitStreaming(streaming, events, [], 0);
    if (started) pruneStreaming(streaming, this.sessionId, this.tracker, turn);
  }

  private commitStreaming(
    store: StreamingStore,
    persistent: readonly SessionEvent[],
    ephemeral: readonly RealtimeEvent[],
    now: number,
  ): void {
    commitStreaming(store, this.sessionId, this.tracker, persistent, ephemeral, now, this.onThrown);
  }

  private log(): SessionEvent[] {
    return sortedEvents(this.options.stores.events.getState().bySession[this.sessionId]);
  }

  private record() {
    return this.options.stores.sessions.getState().byId[this.sessionId];
  }

  private forkInForce(): number | undefined {
    const seq = this.options.forkLastSeq ?? this.record()?.fork_last_seq;
    return typeof seq === "number" && seq > 0 ? seq : undefined;
  }

  private isIdle(): boolean {
    const record = this.record();
    return record?.state === "idle" && !record.background_subagents;
  }

  /** A step whose failure leaves the stores behind the log. */
  private attempt(step: () => void): void {
    try {
      step();
    } catch (error) {
      this.fail(error);
    }
  }

  private fail(error: unknown): void {
    this.repairNeeded = true;
    this.report(error);
  }

  private guard(step: () => void): void {
    try {
      step();
    } catch (error) {
      this.report(error);
    }
  }

  private tell(call: (callbacks: SessionSyncCallbacks) => void): void {
    for (const { callbacks } of [...this.openers]) this.guard(() => call(callbacks));
  }

  /** A block that grows is gone over again and again, and with it the event in it that throws. */
  private readonly onThrown: OnThrown = (where, error) => {
    const told = `${where}: ${error instanceof Error ? error.message : ""}`;
    if (this.reported.has(told)) return;
    this.reported.add(told);
    this.options.report?.thrown(`session ${this.sessionId}, ${where}`, error);
  };

  private report(error: unknown): void {
    this.onThrown("sync", error);
    this.tellError(error instanceof Error ? error : new Error(String(error)));
  }

  private tellError(error: Error): void {
    for (const { callbacks } of [...this.openers]) {
      try {
        callbacks.onError?.(error);
      } catch {
        // What an opener's own `onError` throws is dropped, so that the others are told too.
      }
    }
  }
}
