import { wsErrorToApiError } from "../api/errors";
import type {
  RealtimeErrorData,
  RealtimeEvent,
  SubscribeData,
  ToolOutputRef,
  UnsubscribeData,
} from "../contract/frames";
import { callOut, Listeners } from "../listeners";
import { Connection } from "./connection";
import { Cooldown } from "./cooldown";
import {
  type ClientActivity,
  type ConnectionInfo,
  type ConnectionStatus,
  type Connectivity,
  DEFAULT_TIMINGS,
  type RealtimeClientOptions,
} from "./realtimeOptions";
import {
  type OlderReport,
  SessionSubscription,
  type SessionSubscriptionHandlers,
  type SubscribeOptions,
  type SubscriptionPorts,
} from "./sessionSubscription";
import { createToolOutputHub, type ToolOutputHub, type ToolOutputWatcher } from "./toolOutputHub";
import type { WakeReason } from "./wakeProbe";
import { toSessionEvent } from "./wire";

const REFILL_MAX_MS = 10_000;

/**
 * Follows the service live over one socket. Each subscribed session's log arrives whole and in
 * order whatever happens to the connection; what the socket missed comes over HTTP.
 */
export class RealtimeClient {
  private readonly subs = new Map<string, SessionSubscription>();
  private projects = new Set<string>();
  private connections = 0;
  private heard = 0;
  private readonly userListeners = new Listeners<RealtimeEvent>();
  private readonly stateListeners = new Listeners<RealtimeEvent>();
  private readonly silenceListeners = new Listeners<number>();
  private readonly toolOutput: ToolOutputHub;
  private readonly wallNow: () => number;
  private readonly connection: Connection;
  private readonly ports: SubscriptionPorts;

  constructor(private readonly options: RealtimeClientOptions) {
    const { random = Math.random, wallNow = Date.now } = options;
    const { scheduler } = options.runtime;
    const timings = { ...DEFAULT_TIMINGS, ...options };
    this.wallNow = wallNow;
    this.connection = new Connection({ ...options, random, wallNow }, timings, {
      connected: (silentMs) => {
        this.subscribeAgain();
        this.silenceListeners.call(silentMs);
      },
      event: (event) => this.route(event),
      error: (error, frameId) => this.fail(error, frameId),
      closed: () => {
        for (const sub of this.subs.values()) sub.rest();
      },
      failedAgain: () => {
        for (const sub of this.subs.values()) void this.catchUpWithoutSocket(sub);
      },
    });
    // Before anybody else, who may read anew because of it.
    const count = () => {
      this.heard += 1;
    };
    this.connection.report.statusListeners.add(count);
    this.connection.activityListeners.add(count);
    this.ports = {
      scheduler,
      cooldown: new Cooldown(scheduler, random),
      fetchSince: options.fetchSince,
      fetchWindow: options.fetchWindow,
      maxRefillAttempts: timings.maxRefillAttempts,
      refillDelayMs: timings.refillDelayMs,
      refillMaxMs: options.backoffMaxMs ?? REFILL_MAX_MS,
      connectionNumber: () => this.connections,
      closed: () => this.connection.closedByOwner,
      send: (frame) => this.connection.connected && this.connection.send(frame),
      subscribe: (subs) => this.subscribeOnSocket(subs),
    };
    this.toolOutput = createToolOutputHub({
      scheduler,
      newId: () => this.connection.nextId(),
      send: this.ports.send,
    });
  }

  /**
   * Rises when something may have changed that was read before: with each event that lasts, and when
   * the connection or the app comes or goes, since events are missed without them.
   */
  get news(): number {
    return this.heard;
  }

  get connectionStatus(): ConnectionStatus {
    return this.connection.report.status;
  }

  get connectionInfo(): ConnectionInfo {
    return this.connection.report.info;
  }

  get clientActivity(): ClientActivity {
    return this.connection.activity;
  }

  onStatusChange(listener: (status: ConnectionStatus) => void): () => void {
    return this.connection.report.statusListeners.add(listener);
  }

  onInfoChange(listener: (info: ConnectionInfo) => void): () => void {
    return this.connection.report.infoListeners.add(listener);
  }

  onActivityChange(listener: (activity: ClientActivity) => void): () => void {
    return this.connection.activityListeners.add(listener);
  }

  /** Events for the signed-in user, such as notifications. */
  onUserEvent(listener: (event: RealtimeEvent) => void): () => void {
    return this.userListeners.add(listener);
  }

  /** State changes of every session that the service tells of, subscribed or not. */
  onAnySessionState(listener: (event: RealtimeEvent) => void): () => void {
    return this.stateListeners.add(listener);
  }

  /**
   * Calls back whenever events may have been missed, and tells for how long the service was silent.
   * That is at each new connection, the first included, and as soon as the app returns after a while:
   * it takes seconds to learn whether the connection has outlived that.
   */
  onSilence(listener: (silentMs: number) => void): () => void {
    return this.silenceListeners.add(listener);
  }

  open(): void {
    const wasClosed = this.connection.closedByOwner;
    this.connection.open();
    if (wasClosed) for (const sub of this.subs.values()) sub.goOn();
  }

  /** Nothing connects until the next `open`; subscriptions stay and go on from there. */
  close(): void {
    this.connection.close();
  }

  checkAlive(reason?: WakeReason): void {
    this.connection.checkAlive(reason);
    if (reason !== "foreground-long" || this.connection.closedByOwner) return;
    for (const sub of this.subs.values()) sub.returned();
    this.silenceListeners.call(this.connection.silentMs);
  }

  retryNow(): void {
    if (this.connection.closedByOwner) this.open();
    else this.checkAlive("retry");
  }

  setNetwork(network: Connectivity): void {
    this.connection.setNetwork(network);
  }

  setActivity(activity: ClientActivity): void {
    this.connection.setActivity(activity);
  }

  /** Follows a session's log after `lastSeq`, in place of an earlier subscription. Returns what ends it. */
  subscribeSession(
    sessionId: string,
    lastSeq: number,
    handlers: SessionSubscriptionHandlers,
    options?: SubscribeOptions,
  ): () => void {
    const sub = new SessionSubscription(this.ports, sessionId, lastSeq, handlers, options);
    this.subs.get(sessionId)?.end();
    this.subs.set(sessionId, sub);
    this.open();
    void sub.fill();
    return () => {
      if (this.subs.get(sessionId) !== sub) return;
      this.subs.delete(sessionId);
      sub.end();
      this.sendUnsubscribe({ session_ids: [sessionId] });
    };
  }

  /** Follows the sessions of just these projects. */
  subscribeProjects(projectIds: readonly string[]): void {
    const before = this.projects;
    this.projects = new Set(projectIds);
    if (this.projects.size > 0) this.open();
    const added = [...this.projects].filter((id) => !before.has(id));
    const dropped = [...before].filter((id) => !this.projects.has(id));
    this.sendProjects(added);
    if (dropped.length > 0) this.sendUnsubscribe({ project_ids: dropped });
  }

  /** Follows what one tool call writes while it runs. Returns what ends that. */
  watchToolOutput(ref: ToolOutputRef, watcher: ToolOutputWatcher): () => void {
    this.open();
    return this.toolOutput.watch(ref, watcher);
  }

  lastSeq(sessionId: string): number | undefined {
    return this.subs.get(sessionId)?.lastSeq;
  }

  historyWindow(sessionId: string): { minSeq: number | null; hasMoreBefore: boolean } | undefined {
    const sub = this.subs.get(sessionId);
    return sub && { minSeq: sub.windowMinSeq, hasMoreBefore: sub.hasMoreBefore };
  }

  loadOlder(sessionId: string): Promise<OlderReport> {
    const sub = this.subs.get(sessionId);
    return sub?.loadOlder() ?? Promise.resolve({ delivered: 0, hasMoreBefore: false });
  }

  /** Loads older history until it reaches back to `seq`; false when it can't. */
  loadOlderUntil(sessionId: string, seq: number): Promise<boolean> {
    return this.subs.get(sessionId)?.loadOlderUntil(seq) ?? Promise.resolve(false);
  }

  /** Fetches what a session may have missed. Settles when that has ended, well or not. */
  resync(sessionId: string): Promise<void> {
    return this.subs.get(sessionId)?.fill() ?? Promise.resolve();
  }

  /** A call has changed something in a session. Without a socket what came of it is fetched. */
  changed(): void {
    for (const sub of this.subs.values()) void this.catchUpWithoutSocket(sub, true);
  }

  markRead(sessionId: string, seq: number): void {
    this.subs.get(sessionId)?.markRead(seq);
  }

  private subscribeAgain(): void {
    this.connections += 1;
    this.sendProjects([...this.projects]);
    this.toolOutput.onConnected();
    const subs = [...this.subs.values()];
    // Sessions that have read their history and were never subscribed only need that. All others first
    // fetch what they have missed.
    const caughtUp = subs.filter((sub) => sub.ready && !sub.subscribed);
    this.subscribeOnSocket(caughtUp);
    for (const sub of subs) if (!caughtUp.includes(sub)) void sub.resume();
  }

  /**
   * Some networks let no socket through, but all else. The record, asked for once, tells them from an
   * outage, all through which the log would be asked for again and again. Whoever has just been
   * answered knows that it is none, and needn't wait for the record.
   */
  private async catchUpWithoutSocket(sub: SessionSubscription, isReachable = false): Promise<void> {
    const { sessionId } = sub;
    // Once a socket is open it brings what is newer, and by then the next user may be signed in.
    const isWanted = () => {
      const { connected, closedByOwner } = this.connection;
      return !connected && !closedByOwner && this.subs.get(sessionId) === sub;
    };
    if (!isWanted()) return;
    const asked = this.options.fetchRecord?.(sessionId).catch(() => undefined);
    if (!isReachable && !(await asked)) return;
    if (isWanted()) await sub.fillAgain();
    const record = await asked;
    if (!record || !isWanted()) return;
    const { state } = record;
    this.route({ stream: "session_state", session_id: sessionId, type: state, payload: record });
  }

  private subscribeOnSocket(subs: SessionSubscription[]): void {
    if (!this.connection.connected || subs.length === 0) return;
    const subscriptions = subs.map((sub) => ({
      session_id: sub.sessionId,
      since_seq: sub.lastSeq,
    }));
    for (const sub of subs) sub.subscribed = true;
    this.sendSubscribe({ subscriptions });
    for (const sub of subs) {
      callOut(sub.handlers.onSubscribed);
      sub.reportProgress();
    }
  }

  private sendProjects(ids: string[]): void {
    if (!this.connection.connected || ids.length === 0) return;
    const subscriptions = ids.map((id) => ({ project_id: id }));
    this.sendSubscribe({ subscriptions });
  }

  private sendSubscribe(data: SubscribeData): void {
    this.ports.send({ type: "subscribe", id: this.connection.nextId(), data });
  }

  private sendUnsubscribe(data: UnsubscribeData): void {
    this.ports.send({ type: "unsubscribe", data });
  }

  private route(event: RealtimeEvent): void {
    if (event.stream !== "tool_output" && event.stream !== "ephemeral") this.heard += 1;
    const sub = this.subs.get(event.session_id);
    switch (event.stream) {
      case "tool_output":
        this.toolOutput.onEvent(event);
        break;
      case "user":
        this.userListeners.call(event);
        break;
      case "session_state":
        callOut(sub?.handlers.onSessionState, event.type, event);
        this.stateListeners.call(event);
        break;
      case "ephemeral":
        callOut(sub?.handlers.onEphemeral, event);
        break;
      default: {
        const { seq } = event;
        if (typeof seq === "number") sub?.accept(toSessionEvent({ ...event, seq }, this.wallNow));
      }
    }
  }

  private fail(error: RealtimeErrorData, frameId: string | undefined): void {
    if (this.toolOutput.onError(frameId, error)) return;
    if (!error.session_id) {
      callOut(this.options.onConnectionError, error);
      if (error.code === "STALE_EPOCH") this.connection.staleEpoch();
      return;
    }
    const sub = this.subs.get(error.session_id);
    callOut(sub?.handlers.onError, wsErrorToApiError(error));
    if (error.code === "STALE_EPOCH") void sub?.fill();
  }
}
