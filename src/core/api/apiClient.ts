import { type CallableId, calls, type ParamsOf, type ReplyOf } from "../contract/calls";
import type { Empty } from "../contract/entry";
import { ownValue } from "../ownValue";
import type { AbortSignalLike, AuthPort, Runtime, WorkbenchToken } from "../ports";
import { pause } from "./abortable";
import { ApiError, detail, HttpAbortError, isCode, NetworkError } from "./errors";
import { exchange, type Reply } from "./exchange";
import { planRequest, type RequestParams, type RequestPlan } from "./planRequest";
import { readReply } from "./readReply";
import { RepeatedRequest } from "./repeatedRequest";
import { TokenRenewal } from "./tokenRenewal";

type RetryPolicy = {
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

export type ApiClientOptions = {
  runtime: Pick<Runtime, "http" | "scheduler" | "randomId">;
  auth: AuthPort;
  baseUrl?: string;
  /** Further headers, asked for with every attempt. */
  headers?: () => Record<string, string>;
  retry?: Partial<RetryPolicy>;
  onError?: (operationId: string, error: unknown) => void;
  /** Hears of each call that the service has answered well. */
  onReply?: () => void;
  /** Rises with whatever tells that the service's data may have changed. */
  news?: () => number;
};

export type ApiCallOptions = {
  signal?: AbortSignalLike;
  /** Reads have none; any other call gets a new one unless it is named here. */
  idempotencyKey?: string;
  /**
   * On for reads, off for anything else. With it a write whose reply alone was lost is neither done
   * twice nor reported as a failure: it goes again under the same key, also when the user asks again.
   */
  retry?: boolean;
  /** False leaves it to the caller to wait when the service has had too many requests. */
  retryRateLimited?: boolean;
  keepalive?: boolean;
};

/** What follows the id in a call. The parameters may be left out where none is required. */
type CallArguments<Id extends CallableId> =
  [params: ParamsOf<Id>, options?: ApiCallOptions] | (Empty extends ParamsOf<Id> ? [] : never);

export type ApiClient = {
  /**
   * Calls an operation of the service and gives its reply, an empty record if it has no body.
   * Nulls are left out of it, and a reply that is no record fails like one that is no JSON.
   * Fails with `ApiError`, `NetworkError` or `HttpAbortError`. There is no time-out: abort for one.
   */
  call<Id extends CallableId>(operationId: Id, ...rest: CallArguments<Id>): Promise<ReplyOf<Id>>;
};

/** Set by the client alone, whatever the host adds. */
const OWN_HEADERS = new Set(["authorization", "idempotency-key"]);

export function createApiClient({
  runtime,
  auth,
  baseUrl = "",
  headers: hostHeaders,
  retry,
  onError,
  onReply,
  news = () => 0,
}: ApiClientOptions): ApiClient {
  const base = baseUrl.replace(/\/$/, "");
  const policy: RetryPolicy = { ...DEFAULT_RETRY, ...retry };
  const tokens = new TokenRenewal(auth);
  /** Reads on their way; nothing stays here once they are answered. */
  const reads = new Map<string, Promise<Reply>>();
  /** Rises when a write begins and when it ends, so that no later read joins an earlier one. */
  let writes = 0;
  const repeatable = new RepeatedRequest(runtime.randomId);

  function plainHeaders(plan: RequestPlan): Record<string, string> {
    const headers: Record<string, string> = { Accept: "application/json" };
    for (const [name, value] of Object.entries(hostHeaders?.() ?? {})) {
      if (!OWN_HEADERS.has(name.toLowerCase())) headers[name] = value;
    }
    if (plan.body !== undefined) headers["Content-Type"] = "application/json";
    return headers;
  }

  /** Sends until there is a reply or nothing more to try, always under the same idempotency key. */
  async function send(
    operationId: CallableId,
    plan: RequestPlan,
    options: ApiCallOptions,
  ): Promise<Reply> {
    const { signal, keepalive } = options;
    const { method, body } = plan;
    const needs = ownValue(calls, operationId)?.needs ?? [];
    const idempotencyKey =
      options.idempotencyKey ?? (method === "GET" ? undefined : runtime.randomId());
    const mayRetry = options.retry ?? method === "GET";
    let retries = 0;
    let renewed = false;
    let sender: string | undefined;

    for (;;) {
      const renewals = tokens.counts;
      let token: WorkbenchToken | null = null;
      try {
        const headers = plainHeaders(plan);
        token = await tokens.token(signal);
        // Somebody else signed in between two tries: what one user asked for isn't done for another.
        if (sender && token && token.user_id !== sender) throw new HttpAbortError();
        sender ??= token?.user_id;
        if (token?.access_token) headers.Authorization = `Bearer ${token.access_token}`;
        if (idempotencyKey) headers["Idempotency-Key"] = idempotencyKey;
        const url = base + plan.url;
        const request = { method, url, headers, body, signal, keepalive };
        const reply = await exchange(runtime.http, request, needs);
        tokens.accepted();
        return reply;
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
          const delay = mayRetry ? retryDelay(error, retries, policy, options) : undefined;
          if (delay === undefined) throw error;
          await pause(runtime.scheduler, delay, signal);
          retries += 1;
        }
      }
    }
  }

  async function observedSend(operationId: CallableId, plan: RequestPlan, options: ApiCallOptions) {
    try {
      const reply = await send(operationId, plan, options);
      onReply?.();
      return reply;
    } catch (error) {
      if (!(error instanceof HttpAbortError)) {
        try {
          onError?.(operationId, error);
        } catch {
          // An observer's fault must not hide the call's own.
        }
      }
      throw error;
    }
  }

  /**
   * Equal reads that overlap cost one request, unless a write, another token or news lies between
   * them: the answer to the earlier one may be older than what the later one was asked for.
   */
  async function sharedRead(operationId: CallableId, plan: RequestPlan, options: ApiCallOptions) {
    const key = JSON.stringify([
      tokens.identity,
      tokens.counts.succeeded,
      writes,
      news(),
      options.retry ?? true,
      options.retryRateLimited ?? true,
      plan.url,
    ]);
    const running = reads.get(key);
    // Parsed anew for each who joins: the first caller may change its own value.
    if (running) return readReply((await running).text, []);
    const read = observedSend(operationId, plan, options);
    reads.set(key, read);
    try {
      return (await read).value;
    } finally {
      reads.delete(key);
    }
  }

  /** Whoever asks again for a write that may be repeated, and whose answer was lost, wants it once. */
  async function sendWrite(operationId: CallableId, plan: RequestPlan, options: ApiCallOptions) {
    if (!options.retry || options.idempotencyKey) return observedSend(operationId, plan, options);
    return repeatable.send({ ...plan, user: tokens.identity }, (idempotencyKey) =>
      observedSend(operationId, plan, { ...options, idempotencyKey }),
    );
  }

  async function call(
    operationId: CallableId,
    params?: RequestParams,
    options: ApiCallOptions = {},
  ) {
    const plan = planRequest(operationId, params);
    if (plan.method === "GET" && !options.signal && !options.keepalive) {
      return sharedRead(operationId, plan, options);
    }
    if (plan.method === "GET") return (await observedSend(operationId, plan, options)).value;
    writes += 1;
    try {
      return (await sendWrite(operationId, plan, options)).value;
    } finally {
      writes += 1;
    }
  }

  // The one place that takes the service at its word: no more is checked than an entry's `needs`.
  return { call: call as ApiClient["call"] };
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
  { retryRateLimited = true }: ApiCallOptions,
): number | undefined {
  const passing =
    error instanceof NetworkError ||
    isCode(error, "UPSTREAM_UNAVAILABLE") ||
    (isCode(error, "RATE_LIMITED") && retryRateLimited);
  if (!passing || retries + 1 >= policy.attempts) return undefined;
  if (error instanceof ApiError && error.retryAfter !== undefined) {
    const asked = error.retryAfter * 1000;
    return asked <= policy.maxDelayMs ? asked : undefined;
  }
  return Math.min(policy.baseDelayMs * 2 ** retries, policy.maxDelayMs);
}
