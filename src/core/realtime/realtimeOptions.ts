import type { RealtimeErrorData } from "../contract/frames";
import type { FetchMessagesResponse } from "../contract/messaging";
import type { Session } from "../contract/session";
import type { AbortSignalLike, Runtime } from "../ports";
import type { ProbeOutcome, WakeReason } from "./wakeProbe";

/** "reconnecting": a connection was lost or failed, and a new one is planned or under way. */
export type ConnectionStatus = "closed" | "connecting" | "open" | "reconnecting";

export type Connectivity = "online" | "offline" | "unknown";

/** Why the last connection ended or didn't come about. */
export type DropReason =
  "token" | "handshake" | "closed" | "heartbeat" | "stale-epoch" | "silent-socket" | "probe";

export type ConnectionInfo = {
  status: ConnectionStatus;
  network: Connectivity;
  attempt: number;
  /** Wall-clock time of the next attempt. */
  retryAt?: number;
  /** Reconnecting is slowed because the network is offline. */
  paused: boolean;
  /** The app left a live connection and has only just come back, so a loss may be made good in a moment. */
  returning: boolean;
  lastDrop?: DropReason;
};

export type ClientActivity = {
  visible: boolean;
  focused: boolean;
  appState?: "active" | "inactive" | "background";
};

export type RealtimeMetric =
  | { type: "connected"; attempt: number; elapsedMs: number; wake?: WakeReason }
  | { type: "dropped"; reason: DropReason; connectedMs: number }
  | { type: "probe"; reason: WakeReason; outcome: ProbeOutcome; ms: number };

/** Which part of the history to read: its end, or what lies before a number. */
export type WindowQuery = { tail: true } | { before_seq: number };

export type RealtimeClientOptions = {
  runtime: Pick<Runtime, "socket" | "scheduler">;
  url: string;
  /** The current access token, asked anew for every connection. */
  token: () => Promise<string | null | undefined>;
  deviceId: string;
  clientVersion: string;
  /**
   * One page of a session's log after the given number. The signal is the same for all pages of one
   * backfill, and aborts when that has ended.
   */
  fetchSince: (
    sessionId: string,
    sinceSeq: number,
    backfill: AbortSignalLike,
  ) => Promise<FetchMessagesResponse>;
  /** Without it every session is read from its beginning. */
  fetchWindow?: (sessionId: string, query: WindowQuery) => Promise<FetchMessagesResponse>;
  /** A session's record. Without it, what happens in a session is not seen until a socket opens. */
  fetchRecord?: (sessionId: string) => Promise<Session>;
  /** Whether the service answers over HTTP. */
  checkHost?: () => Promise<boolean>;
  /** Sees every error frame that concerns no session. */
  onConnectionError?: (error: RealtimeErrorData) => void;
  onMetric?: (metric: RealtimeMetric) => void;
  reportActivity?: (activity: ClientActivity) => void;
  random?: () => number;
  wallNow?: () => number;
} & Partial<RealtimeTimings>;

export type RealtimeTimings = {
  /** Until the service names another. */
  defaultHeartbeatMs: number;
  /** For the token, and again for the handshake. */
  handshakeTimeoutMs: number;
  /** A connection that has lasted so long, or one heartbeat if that is longer, wipes out earlier failures. */
  stableAfterMs: number;
  probeTimeoutMs: number;
  /** Backfills without progress before a hole in the log is skipped. */
  maxRefillAttempts: number;
  /** First delay of a repeated backfill; it doubles up to `backoffMaxMs`, or 10 s when that isn't given. */
  refillDelayMs: number;
  backoffBaseMs: number;
  backoffMaxMs: number;
  backgroundBackoffMaxMs: number;
  firstLossDelayMs: number;
};

export const DEFAULT_TIMINGS: Readonly<RealtimeTimings> = {
  defaultHeartbeatMs: 25_000,
  handshakeTimeoutMs: 10_000,
  stableAfterMs: 30_000,
  probeTimeoutMs: 5000,
  maxRefillAttempts: 5,
  refillDelayMs: 1000,
  backoffBaseMs: 1000,
  backoffMaxMs: 30_000,
  backgroundBackoffMaxMs: 60_000,
  firstLossDelayMs: 250,
};
