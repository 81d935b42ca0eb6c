/**
 * What the core asks of its host: network, timers, storage and the signed-in user. The core reaches
 * the outside only through these, so it runs the same on a phone, in a browser and in a test.
 */

import type { Urgency } from "./contract/entry";

/** The part of a platform abort signal that the core uses; the outbox passes signals of its own making. */
export type AbortSignalLike = {
  readonly aborted: boolean;
  addEventListener(type: "abort", listener: () => void): void;
  removeEventListener(type: "abort", listener: () => void): void;
};

export type HttpRequest = {
  method: string;
  url: string;
  headers: Record<string, string>;
  body?: string;
  signal?: AbortSignalLike;
  keepalive?: boolean;
  /** The most urgent of those that wait goes first. */
  urgency?: Urgency;
};

export type HttpResponse = {
  status: number;
  headers: Record<string, string>;
  text(): Promise<string>;
};

export type SocketClose = { code: number; reason: string; wasClean: boolean };

export type SocketHandlers = {
  onOpen(): void;
  onMessage(text: string): void;
  onClose(close: SocketClose): void;
};

export type SocketConnection = {
  /** Throws when the socket is not open. */
  send(text: string): void;
  close(code: number, reason: string): void;
};

export type TimerHandle = unknown;

export type Scheduler = {
  /** Monotonic milliseconds; not a wall clock. */
  now(): number;
  setTimeout(run: () => void, ms: number): TimerHandle;
  clearTimeout(handle: TimerHandle): void;
  frame(run: () => void): TimerHandle;
  cancelFrame(handle: TimerHandle): void;
  idle(run: () => void, timeoutMs: number): TimerHandle;
  cancelIdle(handle: TimerHandle): void;
};

export type Runtime = {
  http: { send(request: HttpRequest): Promise<HttpResponse> };
  socket(url: string, handlers: SocketHandlers): SocketConnection;
  scheduler: Scheduler;
  randomId(): string;
};

/** Values are stored as JSON, by namespace and key. */
export type KvStorage = {
  get<T = unknown>(namespace: string, key: string): Promise<T | undefined>;
  set(namespace: string, key: string, value: unknown): Promise<void>;
  /**
   * Puts in the place of a value what `change` makes of it; undefined deletes it. Nothing else is
   * written there in between, not even by another window of the browser.
   */
  update(namespace: string, key: string, change: (stored: unknown) => unknown): Promise<void>;
  delete(namespace: string, key: string): Promise<void>;
  keys(namespace: string): Promise<string[]>;
  /** Only where several windows share the storage. */
  otherWindows?: OtherWindows;
};

export type OtherWindows = {
  /** Calls back after each `update` that one has made, until the returned function is called. */
  onUpdate(listener: (namespace: string, key: string) => void): () => void;
  /** Tells them that this one is at work on something, until the returned function is called or it has gone. */
  hold(name: string): () => void;
  /** The names that they hold. */
  held(): Promise<string[]>;
};

export type WorkbenchToken = {
  access_token: string;
  /** Milliseconds since the epoch. */
  expires_at: number;
  user_id: string;
};

/** The signed-in user as the core sees one. */
export type AuthPort = {
  mode: "token" | "cookie";
  /** Null when nobody is signed in. Fails when no token can be had right now. */
  getToken(): Promise<WorkbenchToken | null>;
  /** True only when a token other than `previous` is now in use. Fails as `getToken` does. */
  refresh(previous?: WorkbenchToken | null, options?: { reason?: string }): Promise<boolean>;
  /** The service keeps rejecting the token, also after a refresh. */
  onUnauthenticated(): void;
  onChange?(listener: (signedIn: boolean) => void): () => void;
};

/** Where failures go that no screen shows as they are. Neither method ever throws. */
export type ReportPort = {
  /**
   * Code threw, and the app went on without it. `where` names the place: a screen, a row, a hook.
   * What an error boundary catches, React has already written to the console.
   */
  thrown(where: string, error: unknown, options?: { printedByReact?: boolean }): void;
  /** The service refused a call or couldn't be reached, which is no fault of the code. */
  failedCall(operationId: string, error: unknown): void;
};
