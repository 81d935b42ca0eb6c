import type { Entry } from "../contract/entry";
import type { AbortSignalLike, Runtime } from "../ports";
import { pause } from "./abortable";
import { ApiError, detail, HttpAbortError, isCode, NetworkError } from "./errors";
import { exchange, type Reply } from "./exchange";
import type { RequestPlan } from "./planRequest";
import type { TokenRenewal } from "./tokenRenewal";

export type RetryPolicy = {
  /** Tries in all, the first included. */
  attempts: number;
  baseDelayMs: number;
  /** Also the longest wait that the service may ask for; beyond it the call fails. */
  maxDelayMs: number;
};

export const DEFAULT_RETRY: Readonly<RetryPolicy> = Object.freeze({
  attempts: 3,
  baseDelayMs: 500,
  maxDelayMs: 10_000,
});

/**
 * So long after it was asked for, a write goes out no more, neither for the first time nor again. Whoever
 * unlocks the phone hours later has gone on elsewhere, and an old edit would discard what they did there.
 * It is enough for a new token and for two of the longest waits.
 */
const WRITE_WITHIN_MS = 30_000;

type Ports = {
  runtime: Pick<Runtime, "http" | "scheduler">;
  tokens: TokenRenewal;
  baseUrl: string;
  /** Further headers, asked for with every attempt. */
  headers?: () => Record<string, string>;
  policy: RetryPolicy;
  /** Wall-clock milliseconds, which also pass while the device sleeps. */
  now: () => number;
};

export type SendOptions = {
  entry: Entry;
  /** By the wall clock. */
  askedAt: number;
  /** Asked for once, as soon as it is known whose request it is. */
  idempotencyKey?: (userId: string | undefined) => string;
  retry: boolean;
  retryRateLimited: boolean;
  signal?: AbortSignalLike;
  keepalive?: boolean;
};

/** Set by the client alone, whatever the host adds. */
const OWN_HEADERS = new Set(["authorization", "idempotency-key"]);

/** Sends a request until there is a reply or nothing more to try, for the user who asked and no other. */
export class RequestSender {
  constructor(private readonly ports: Ports) {}

  async send(plan: RequestPlan, options: SendOptions): Promise<Reply> {
    const { runtime, tokens, policy, now } = this.ports;
    const { entry, askedAt, signal } = options;
    const { signOuts } = tokens;
    const until =
      plan.method === "GET" || entry.write === "patient"
        ? Number.POSITIVE_INFINITY
        : askedAt + WRITE_WITHIN_MS;
    let retries = 0;
    let renewed = false;
    let sender: string | undefined;
    let idempotencyKey: string | undefined;

    for (;;) {
      const renewals = tokens.counts;
      // Outside the `try`: whoever gives the tokens has made the tries that are worth it.
      const token = await tokens.token(signal);
      try {
        const headers = this.plainHeaders(plan);
        const another = sender && token && token.user_id !== sender;
        if (another || tokens.signOuts !== signOuts) throw new HttpAbortError();
        if (now() > until) throw new NetworkError();
        sender ??= token?.user_id;
        idempotencyKey ??= options.idempotencyKey?.(sender);
        if (token?.access_token) headers.Authorization = `Bearer ${token.access_token}`;
        if (idempotencyKey) headers["Idempotency-Key"] = idempotencyKey;
        return await this.exchange(plan, headers, options);
      } catch (error) {
        if (isRejectedToken(error)) {
          if (renewed) {
            tokens.reportRejection();
            throw error;
          }
          renewed = true;
          const reason = detail(error.body, "reason");
          if (!(await tokens.renew(token, renewals, reason, signal))) throw error;
        } else {
          const delay = retryDelay(error, retries, policy, options);
          if (delay === undefined || now() + delay > until) throw error;
          await pause(runtime.scheduler, delay, signal);
          retries += 1;
        }
      }
    }
  }

  private async exchange(
    { method, url, body }: RequestPlan,
    headers: Record<string, string>,
    { entry, signal, keepalive }: SendOptions,
  ): Promise<Reply> {
    const { runtime, tokens, baseUrl } = this.ports;
    const request = {
      method,
      url: baseUrl + url,
      headers,
      body,
      signal,
      keepalive,
      urgency: entry.urgency,
    };
    const reply = await exchange(runtime.http, request, entry);
    tokens.accepted();
    return reply;
  }

  private plainHeaders({ body }: RequestPlan): Record<string, string> {
    const headers: Record<string, string> = { Accept: "application/json" };
    for (const [name, value] of Object.entries(this.ports.headers?.() ?? {})) {
      if (!OWN_HEADERS.has(name.toLowerCase())) headers[name] = value;
    }
    if (body !== undefined) headers["Content-Type"] = "application/json";
    return headers;
  }
}

/** Only the service's own word counts: a bare 401 may come from anything in between. */
function isRejectedToken(error: unknown): error is ApiError {
  return error instanceof ApiError && error.body?.code === "UNAUTHENTICATED";
}

/** Milliseconds until the next try, or nothing when there is none. */
function retryDelay(
  error: unknown,
  retries: number,
  policy: RetryPolicy,
  { retry, retryRateLimited }: SendOptions,
): number | undefined {
  const passing =
    error instanceof NetworkError ||
    isCode(error, "UPSTREAM_UNAVAILABLE") ||
    (isCode(error, "RATE_LIMITED") && retryRateLimited);
  if (!retry || !passing || retries + 1 >= policy.attempts) return undefined;
  if (error instanceof ApiError && error.retryAfter !== undefined) {
    const asked = error.retryAfter * 1000;
    return asked <= policy.maxDelayMs ? asked : undefined;
  }
  return Math.min(policy.baseDelayMs * 2 ** retries, policy.maxDelayMs);
}
