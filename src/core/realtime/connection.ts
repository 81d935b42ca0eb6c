import { within } from "../api/abortable";
import type {
  ConnectData,
  RealtimeErrorData,
  RealtimeEvent,
  RealtimeFrame,
} from "../contract/frames";
import { parseFrame } from "../contract/frames";
import { isRecord } from "../contract/outsideData";
import { callOut, Listeners } from "../listeners";
import type { SocketClose } from "../ports";
import { Timer } from "../timer";
import { ConnectionMetrics } from "./connectionMetrics";
import { ConnectionReport } from "./connectionReport";
import { Heartbeat } from "./heartbeat";
import type {
  ClientActivity,
  Connectivity,
  DropReason,
  RealtimeClientOptions,
  RealtimeTimings,
} from "./realtimeOptions";
import { Reconnector } from "./reconnector";
import { ServiceSocket } from "./serviceSocket";
import { type ProbeOutcome, WakeProbe, type WakeReason } from "./wakeProbe";
import { CLOSE, type CloseWith } from "./wire";

/** A wake hint gives up a connection attempt that has waited so long for its handshake. */
const STUCK_HANDSHAKE_MS = 2000;
/** A phone cuts the connections of an app that is away. On a fair line a new one is up within this time. */
const RETURN_MS = 3000;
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

export type ConnectionOwner = {
  /** The handshake has completed: what was subscribed has to be subscribed again. */
  connected(silentMs: number): void;
  event(event: RealtimeEvent): void;
  error(error: RealtimeErrorData, frameId: string | undefined): void;
  closed(): void;
  /** No connection has come about, and not for the first time. */
  failedAgain(): void;
};

export type ConnectionOptions = RealtimeClientOptions & {
  random: () => number;
  wallNow: () => number;
};

/** The one socket to the service: handshake, heartbeat, loss and return. What it carries is the owner's. */
export class Connection {
  readonly report: ConnectionReport;
  readonly activityListeners = new Listeners<ClientActivity>();
  activity: ClientActivity = { visible: true, focused: false };
  /** The handshake of the current socket has completed. */
  connected = false;
  /** When the service was last heard on a connection that has missed nothing, by the wall clock. */
  private heardAt = Number.NEGATIVE_INFINITY;
  /** Nothing connects until `open`. */
  closedByOwner = true;

  private current: ServiceSocket | undefined;
  /** The running token fetch. One that `close` or a later fetch has replaced leads to no socket. */
  private tokenFetch: object | undefined;
  private frameSeq = 0;
  private staleStreak = 0;
  private network: Connectivity = "unknown";
  private lastDrop: DropReason | undefined;
  /** Since the app left a live connection, and for a moment after its return. */
  private returning = false;
  private probe: WakeProbe | undefined;
  private readonly reconnector: Reconnector;
  private readonly heartbeat: Heartbeat;
  private readonly handshakeTimer: Timer;
  private readonly stableTimer: Timer;
  private readonly returnTimer: Timer;
  private readonly metrics: ConnectionMetrics;

  constructor(
    private readonly options: ConnectionOptions,
    private readonly timings: RealtimeTimings,
    private readonly owner: ConnectionOwner,
  ) {
    const { scheduler } = options.runtime;
    this.metrics = new ConnectionMetrics(() => scheduler.now(), options.onMetric);
    this.report = new ConnectionReport(() => {
      const { attempt, retryAt, paused } = this.reconnector;
      const { network, returning, lastDrop } = this;
      return { network, attempt, retryAt, paused, returning, lastDrop };
    });
    this.handshakeTimer = new Timer(scheduler);
    this.stableTimer = new Timer(scheduler);
    this.returnTimer = new Timer(scheduler);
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
    this.metrics.reset();
    this.reconnector.cancel();
    this.reconnector.forgetRestart();
    this.abandonSocket()?.close(CLOSE.byOwner);
    this.owner.closed();
    this.report.setStatus("closed");
  }

  /** For how long the service has told nothing. After a sleep only a new connection ends that. */
  get silentMs(): number {
    return this.options.wallNow() - this.heardAt;
  }

  /** False when the frame can't go out now; nothing is queued. */
  send(frame: RealtimeFrame): boolean {
    return this.current?.send(frame) ?? false;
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
      this.metrics.woken(reason);
      if (reason === "online" || reason === "network-changed") this.reconnectSoon();
      else this.reconnectNow();
    } else if (!this.connected) {
      if (reason && UNSTICKS.includes(reason) && (this.current?.ageMs ?? 0) >= STUCK_HANDSHAKE_MS) {
        this.lastDrop = "handshake";
        this.abandonSocket()?.close(CLOSE.wake(reason));
        this.metrics.woken(reason);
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

  setNetwork(network: Connectivity): void {
    if (network === this.network) return;
    const wasOffline = this.network === "offline";
    this.network = network;
    if (network === "offline") {
      if (this.reconnector.waiting) this.reconnector.pause();
      if (this.connected) this.checkAlive("network-changed");
      this.report.update();
      return;
    }
    this.reconnector.forgiveOffline();
    this.report.update();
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
    if (activity.visible !== visible) this.cameOrWent();
    callOut(this.options.reportActivity, { ...activity });
    this.activityListeners.call(this.activity);
  }

  /** The service no longer accepts this connection, though it may accept the next one. */
  staleEpoch(): void {
    this.staleStreak += 1;
    if (this.staleStreak >= STALE_EPOCH_LIMIT) this.close();
    else this.dropAndReconnect(CLOSE.staleEpoch, "stale-epoch");
  }

  private cameOrWent(): void {
    this.returnTimer.stop();
    if (!this.activity.visible) this.returning ||= this.connected;
    else if (this.returning) {
      this.returnTimer.start(RETURN_MS, () => {
        this.returning = false;
        this.report.update();
      });
    }
  }

  private connectUnlessBusy(): void {
    if (!this.current && !this.tokenFetch) void this.connect();
  }

  private async connect(): Promise<void> {
    const fetch = {};
    this.tokenFetch = fetch;
    this.metrics.connecting();
    this.reconnector.cancel();
    const again = this.reconnector.attempt !== 0 || this.lastDrop !== undefined;
    this.report.setStatus(again ? "reconnecting" : "connecting");
    let token: string | null | undefined;
    try {
      const { runtime, token: fetchToken } = this.options;
      token = await within(runtime.scheduler, this.timings.handshakeTimeoutMs, fetchToken);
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

  private openSocket(token: string | null | undefined): void {
    const { runtime, url, wallNow } = this.options;
    let socket: ServiceSocket;
    try {
      socket = new ServiceSocket(runtime, wallNow, url, {
        opened: () => this.greet(token),
        received: (text) => this.receive(text),
        closed: (close) => this.socketClosed(close),
      });
    } catch {
      this.reconnectLater({ live: false });
      return;
    }
    if (socket.ended) return;
    this.current = socket;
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
    // After a sleep frames arrive that were sent before it. Others may have been lost.
    const wasSilent = this.silentMs > 2 * this.heartbeat.intervalMs;
    if (this.connected && !wasSilent) this.heardAt = this.options.wallNow();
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
    const { silentMs } = this;
    this.heardAt = this.options.wallNow();
    if (typeof heartbeatMs === "number" && heartbeatMs > 0) this.heartbeat.intervalMs = heartbeatMs;
    this.stableTimer.start(Math.max(this.heartbeat.intervalMs, this.timings.stableAfterMs), () => {
      this.reconnector.forgetAttempts();
      this.staleStreak = 0;
      this.report.update();
    });
    this.heartbeat.schedule();
    this.metrics.connected(this.reconnector.attempt + 1);
    this.reconnector.cancel();
    this.report.setStatus("open");
    if (this.connected) this.owner.connected(silentMs);
  }

  private socketClosed(close: SocketClose): void {
    // A phone may tell only at the return that it has cut the connection. That is no fault of the service.
    if (this.probe) this.reconnector.forgetAttempts();
    const live = this.noteDrop("closed");
    this.abandonSocket();
    this.reconnectLater({ live, close });
  }

  private dropAndReconnect(closeWith: CloseWith, reason: DropReason): void {
    const live = this.noteDrop(reason);
    this.abandonSocket()?.close(closeWith);
    this.reconnectLater({ live });
  }

  /** Returns whether a live connection was lost, so it comes before anything forgets that. */
  private noteDrop(reason: DropReason): boolean {
    this.lastDrop = reason;
    if (!this.connected) return false;
    this.metrics.dropped(reason);
    return true;
  }

  /** Forgets the socket and all that was timed by it; closing it is left to the caller. */
  private abandonSocket(): ServiceSocket | undefined {
    const socket = this.current;
    this.current = undefined;
    this.connected = false;
    this.heartbeat.stop();
    this.handshakeTimer.stop();
    this.stableTimer.stop();
    this.probe?.cancel();
    this.probe = undefined;
    return socket;
  }

  private reconnectLater(loss: { live: boolean; close?: SocketClose }): void {
    // A listener may have closed the client when it was told of the loss.
    if (this.closedByOwner) return;
    this.reconnector.afterLoss(loss, {
      offline: this.network === "offline",
      foreground: this.activity.visible,
    });
    this.report.setStatus("reconnecting");
    if (!loss.live && this.reconnector.attempt > 1) this.owner.failedAgain();
  }

  private reconnectSoon(): void {
    this.reconnector.cancel();
    if (!this.current && !this.tokenFetch) this.reconnector.soon();
    this.report.update();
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
    this.metrics.probed(probe, outcome);
    if (outcome === "alive") return;
    this.metrics.woken(probe.reason);
    this.reconnector.forgetAttempts();
    if (outcome === "silent-socket") this.dropAndReconnect(CLOSE.silentSocket, "silent-socket");
    else this.dropAndReconnect(CLOSE.probe, "probe");
  }

  private sendPing(): void {
    this.send({ type: "ping", data: { t: this.now() } });
  }

  private now(): number {
    return this.options.runtime.scheduler.now();
  }
}

function isEvent(data: unknown): data is RealtimeEvent {
  return isRecord(data) && typeof data.stream === "string" && typeof data.type === "string";
}

function isError(data: unknown): data is RealtimeErrorData {
  return isRecord(data) && typeof data.code === "string";
}
