import type {
  ConnectData,
  RealtimeErrorData,
  RealtimeEvent,
  RealtimeFrame,
} from "../contract/frames";
import type { SocketClose, SocketConnection } from "../ports";
import { Heartbeat } from "./heartbeat";
import { Listeners } from "./listeners";
import type {
  ClientActivity,
  ConnectionInfo,
  ConnectionStatus,
  DropReason,
  NetworkState,
  RealtimeClientOptions,
  RealtimeTimings,
} from "./realtimeOptions";
import { Reconnector } from "./reconnector";
import { Timer } from "./timer";
import { type ProbeOutcome, WakeProbe, type WakeReason } from "./wakeProbe";
import { CLOSE, type CloseWith, isRecord, parseFrame } from "./wire";

/** A wake hint gives up a connection attempt that has waited so long for its handshake. */
const STUCK_HANDSHAKE_MS = 2000;
/** So many stale-epoch errors without a stable connection between them close the client. */
const STALE_EPOCH_LIMIT = 5;

/** These reasons wake the client even while the network counts as offline. */
const STRONG: readonly (WakeReason | undefined)[] = [
  "retry",
  "online",
  "foreground-long",
  "resume",
];
const UNSTICKS: readonly (WakeReason | undefined)[] = [
  "foreground-long",
  "resume",
  "network-changed",
  "retry",
];

type SocketAttempt = {
  conn?: SocketConnection;
  open: boolean;
  startedAt: number;
  startedAtWall: number;
};

export type ConnectionOwner = {
  /** The handshake has completed: what was subscribed has to be subscribed again. */
  connected(): void;
  event(event: RealtimeEvent): void;
  error(error: RealtimeErrorData, frameId: string | undefined): void;
  closed(): void;
};

export type ConnectionOptions = RealtimeClientOptions & {
  random: () => number;
  wallNow: () => number;
};

/** The one socket to the service: handshake, heartbeat, loss and return. What it carries is the owner's. */
export class Connection {
  readonly statusListeners = new Listeners<ConnectionStatus>();
  readonly infoListeners = new Listeners<ConnectionInfo>();
  status: ConnectionStatus = "closed";
  info: ConnectionInfo = { status: "closed", network: "unknown", attempt: 0, paused: false };
  activity: ClientActivity = { visible: true, focused: false };
  /** The handshake of the current socket has completed. */
  connected = false;
  /** Nothing connects until `open`. */
  closedByOwner = true;

  private current: SocketAttempt | undefined;
  /** The running token fetch. One that `close` or a later fetch has replaced leads to no socket. */
  private tokenFetch: object | undefined;
  private frameSeq = 0;
  private staleStreak = 0;
  private network: NetworkState = "unknown";
  private lastDrop: DropReason | undefined;
  private probe: WakeProbe | undefined;
  private readonly reconnector: Reconnector;
  private readonly heartbeat: Heartbeat;
  private readonly handshakeTimer: Timer;
  private readonly stableTimer: Timer;

  // Read by metrics only.
  private connectedAt = 0;
  private downSince: number | undefined;
  private wakeReason: WakeReason | undefined;

  constructor(
    private readonly options: ConnectionOptions,
    private readonly timings: RealtimeTimings,
    private readonly owner: ConnectionOwner,
  ) {
    const { scheduler } = options.runtime;
    this.handshakeTimer = new Timer(scheduler);
    this.stableTimer = new Timer(scheduler);
    this.reconnector = new Reconnector({
      scheduler,
      random: options.random,
      wallNow: options.wallNow,
      timings,
      connect: () => void this.connect(),
    });
    this.heartbeat = new Heartbeat(
      {
        scheduler,
        ping: () => this.sendPing(),
        probing: () => this.probe !== undefined,
        silent: () => this.dropAndReconnect(CLOSE.heartbeat, "heartbeat"),
      },
      timings.defaultHeartbeatMs,
    );
  }

  /** Allows connecting. A planned reconnect is not hurried. */
  open(): void {
    this.closedByOwner = false;
    if (!this.reconnector.waiting) this.connectUnlessBusy();
  }

  close(): void {
    this.closedByOwner = true;
    this.tokenFetch = undefined;
    this.lastDrop = undefined;
    this.downSince = undefined;
    this.wakeReason = undefined;
    this.reconnector.cancel();
    this.reconnector.forgetRestart();
    const conn = this.abandonSocket();
    this.owner.closed();
    closeQuietly(conn, CLOSE.byOwner);
    this.setStatus("closed");
  }

  /** False when the frame can't go out now; nothing is queued. */
  send(frame: RealtimeFrame): boolean {
    if (!this.current?.open || !this.current.conn) return false;
    try {
      this.current.conn.send(JSON.stringify(frame));
      return true;
    } catch {
      return false;
    }
  }

  /** Ids rise for the life of the client, also from one connection to the next. */
  nextId(): string {
    this.frameSeq += 1;
    return `c${this.frameSeq}`;
  }

  /** A hint that the app was away or that the network changed. */
  checkAlive(reason?: WakeReason): void {
    if (this.closedByOwner) return;
    if (this.reconnector.waiting) {
      if (this.reconnector.paused && this.network === "offline" && !STRONG.includes(reason)) return;
      this.wakeReason = reason ?? this.wakeReason;
      if (reason === "online" || reason === "network-changed") this.reconnectSoon();
      else this.reconnectNow();
    } else if (!this.connected) {
      if (reason && UNSTICKS.includes(reason) && this.handshakeAge() >= STUCK_HANDSHAKE_MS) {
        this.lastDrop = "handshake";
        closeQuietly(this.abandonSocket(), CLOSE.wake(reason));
        this.wakeReason = reason;
        this.reconnectNow();
      }
    } else if (!reason) {
      this.heartbeat.ping();
      this.heartbeat.schedule(this.timings.probeTimeoutMs);
    } else if (this.probe) {
      this.probe.strengthen(reason);
    } else {
      this.startProbe(reason);
    }
  }

  setNetwork(network: NetworkState): void {
    if (network === this.network) return;
    const wasOffline = this.network === "offline";
    this.network = network;
    if (network === "offline") {
      if (this.reconnector.waiting) this.reconnector.pause();
      if (this.connected) this.checkAlive("network-changed");
      this.emitInfo();
      return;
    }
    this.reconnector.forgiveOffline();
    this.emitInfo();
    if (wasOffline) this.checkAlive("online");
  }

  setActivity(activity: ClientActivity): void {
    const { visible, focused, appState } = this.activity;
    if (
      activity.visible === visible &&
      activity.focused === focused &&
      activity.appState === appState
    ) {
      return;
    }
    this.activity = { ...activity };
    this.options.reportActivity?.({ ...activity });
  }

  /** The service no longer accepts this connection, though it may accept the next one. */
  staleEpoch(): void {
    this.staleStreak += 1;
    if (this.staleStreak >= STALE_EPOCH_LIMIT) this.close();
    else this.dropAndReconnect(CLOSE.staleEpoch, "stale-epoch");
  }

  private connectUnlessBusy(): void {
    if (!this.current && !this.tokenFetch) void this.connect();
  }

  private async connect(): Promise<void> {
    const fetch = {};
    this.tokenFetch = fetch;
    this.downSince ??= this.now();
    this.reconnector.cancel();
    const again = this.reconnector.attempt !== 0 || this.lastDrop !== undefined;
    this.setStatus(again ? "reconnecting" : "connecting");
    this.emitInfo();
    let token: string | null | undefined;
    try {
      token = await this.fetchToken();
    } catch {
      if (this.tokenFetch !== fetch) return;
      this.tokenFetch = undefined;
      this.lastDrop = "token";
      this.reconnectLater({ live: false });
      return;
    }
    if (this.tokenFetch !== fetch) return;
    this.tokenFetch = undefined;
    this.openSocket(token);
  }

  private fetchToken(): Promise<string | null | undefined> {
    const limit = new Timer(this.options.runtime.scheduler);
    const timeout = new Promise<never>((_, reject) => {
      limit.start(this.timings.handshakeTimeoutMs, () => reject(new Error("token timeout")));
    });
    return Promise.race([this.options.token(), timeout]).finally(() => limit.stop());
  }

  private openSocket(token: string | null | undefined): void {
    const { runtime, url, wallNow } = this.options;
    const attempt: SocketAttempt = {
      open: false,
      startedAt: this.now(),
      startedAtWall: wallNow(),
    };
    this.current = attempt;
    // A socket that was given up may still call; it no longer counts.
    const ifCurrent =
      <A extends unknown[]>(run: (...args: A) => void) =>
      (...args: A) => {
        if (this.current === attempt) run(...args);
      };
    try {
      attempt.conn = runtime.socket(url, {
        onOpen: ifCurrent(() => {
          attempt.open = true;
          this.greet(token);
        }),
        onMessage: ifCurrent((text: string) => this.receive(text)),
        onClose: ifCurrent((close: SocketClose) => this.socketClosed(close)),
      });
    } catch {
      if (this.current !== attempt) return;
      this.current = undefined;
      this.reconnectLater({ live: false });
      return;
    }
    if (this.current !== attempt) return;
    this.handshakeTimer.start(this.timings.handshakeTimeoutMs, () =>
      this.dropAndReconnect(CLOSE.handshake, "handshake"),
    );
  }

  private greet(token: string | null | undefined): void {
    const data: ConnectData = {
      ...(token ? { token } : {}),
      device_id: this.options.deviceId,
      client_version: this.options.clientVersion,
    };
    this.send({ type: "connect", id: this.nextId(), data });
  }

  private receive(text: string): void {
    this.heartbeat.frameArrived();
    this.probe?.frameArrived();
    const frame = parseFrame(text);
    if (!frame) return;
    const { type, id, data } = frame;
    if (type === "connected") this.handshakeDone(data?.heartbeat_interval_ms);
    else if (type === "ping") {
      this.send({ type: "pong", ...(id === undefined ? {} : { id }), data: { t: this.now() } });
    } else if (type === "event" && isEvent(data)) this.owner.event(data);
    else if (type === "error" && isError(data)) this.owner.error(data, id);
  }

  private handshakeDone(heartbeatMs: unknown): void {
    this.handshakeTimer.stop();
    this.connected = true;
    if (typeof heartbeatMs === "number" && heartbeatMs > 0) this.heartbeat.intervalMs = heartbeatMs;
    this.stableTimer.start(Math.max(this.heartbeat.intervalMs, this.timings.stableAfterMs), () => {
      this.reconnector.forgetAttempts();
      this.staleStreak = 0;
      this.emitInfo();
    });
    this.heartbeat.schedule();
    this.connectedAt = this.now();
    this.options.onMetric?.({
      type: "connected",
      attempt: this.reconnector.attempt + 1,
      elapsedMs: this.connectedAt - (this.downSince ?? this.connectedAt),
      ...(this.wakeReason ? { wake: this.wakeReason } : {}),
    });
    this.downSince = undefined;
    this.wakeReason = undefined;
    this.reconnector.cancel();
    this.setStatus("open");
    this.emitInfo();
    if (this.connected) this.owner.connected();
  }

  private socketClosed(close: SocketClose): void {
    const live = this.noteDrop("closed");
    this.abandonSocket();
    this.reconnectLater({ live, close });
  }

  private dropAndReconnect(closeWith: CloseWith, reason: DropReason): void {
    const live = this.noteDrop(reason);
    closeQuietly(this.abandonSocket(), closeWith);
    this.reconnectLater({ live });
  }

  /** Returns whether a live connection was lost, so it comes before anything forgets that. */
  private noteDrop(reason: DropReason): boolean {
    this.lastDrop = reason;
    if (!this.connected) return false;
    this.downSince = this.now();
    this.options.onMetric?.({
      type: "dropped",
      reason,
      connectedMs: this.downSince - this.connectedAt,
    });
    return true;
  }

  /** Forgets the socket and all that was timed by it; closing it is left to the caller. */
  private abandonSocket(): SocketConnection | undefined {
    const conn = this.current?.conn;
    this.current = undefined;
    this.connected = false;
    this.heartbeat.stop();
    this.handshakeTimer.stop();
    this.stableTimer.stop();
    this.probe?.cancel();
    this.probe = undefined;
    return conn;
  }

  private reconnectLater(loss: { live: boolean; close?: SocketClose }): void {
    this.reconnector.afterLoss(loss, {
      offline: this.network === "offline",
      foreground: this.activity.visible,
    });
    this.setStatus("reconnecting");
    this.emitInfo();
  }

  private reconnectSoon(): void {
    this.reconnector.cancel();
    if (!this.current && !this.tokenFetch) this.reconnector.soon();
    this.emitInfo();
  }

  private reconnectNow(): void {
    this.reconnector.cancel();
    this.reconnector.forgetAttempts();
    this.connectUnlessBusy();
  }

  private startProbe(reason: WakeReason): void {
    this.probe = new WakeProbe(
      {
        scheduler: this.options.runtime.scheduler,
        ping: () => this.heartbeat.ping(),
        checkHost: this.options.checkHost,
        ended: (probe, outcome) => this.probeEnded(probe, outcome),
      },
      reason,
    );
  }

  private probeEnded(probe: WakeProbe, outcome: ProbeOutcome): void {
    this.probe = undefined;
    const { reason, startedAt } = probe;
    this.options.onMetric?.({ type: "probe", reason, outcome, ms: this.now() - startedAt });
    if (outcome === "alive") return;
    this.wakeReason = reason;
    this.reconnector.forgetAttempts();
    if (outcome === "silent-socket") this.dropAndReconnect(CLOSE.silentSocket, "silent-socket");
    else this.dropAndReconnect(CLOSE.probe, "probe");
  }

  /** A sleeping phone may stop the monotonic clock, so the wall clock counts too. */
  private handshakeAge(): number {
    if (!this.current) return 0;
    const { startedAt, startedAtWall } = this.current;
    return Math.max(this.now() - startedAt, this.options.wallNow() - startedAtWall);
  }

  private sendPing(): void {
    this.send({ type: "ping", data: { t: this.now() } });
  }

  private setStatus(status: ConnectionStatus): void {
    if (status === this.status) return;
    this.status = status;
    this.statusListeners.call(status);
    this.emitInfo();
  }

  private emitInfo(): void {
    const { attempt, retryAt, paused } = this.reconnector;
    const { status, network, lastDrop } = this;
    const info: ConnectionInfo = { status, network, attempt, retryAt, paused, lastDrop };
    const fields = Object.keys(info) as (keyof ConnectionInfo)[];
    if (fields.every((field) => info[field] === this.info[field])) return;
    this.info = info;
    this.infoListeners.call(info);
  }

  private now(): number {
    return this.options.runtime.scheduler.now();
  }
}

function closeQuietly(conn: SocketConnection | undefined, { code, reason }: CloseWith): void {
  try {
    conn?.close(code, reason);
  } catch {
    // It is gone either way.
  }
}

function isEvent(data: unknown): data is RealtimeEvent {
  return isRecord(data) && typeof data.stream === "string" && typeof data.type === "string";
}

function isError(data: unknown): data is RealtimeErrorData {
  return isRecord(data) && typeof data.code === "string";
}
