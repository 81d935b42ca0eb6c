import { type CallableId, calls, type ParamsOf, type ReplyOf } from "../contract/calls";
import type { Empty, Entry } from "../contract/entry";
import { callOut } from "../listeners";
import { ownValue } from "../ownValue";
import type { AbortSignalLike, AuthPort, Runtime } from "../ports";
import { HttpAbortError } from "./errors";
import { planRequest, type RequestParams, type RequestPlan } from "./planRequest";
import { DEFAULT_RETRY, RequestSender, type RetryPolicy, type SendOptions } from "./requestSender";
import { SharedReads } from "./sharedReads";
import { TokenRenewal } from "./tokenRenewal";
import { Writes } from "./writes";

export type ApiClientOptions = {
  runtime: Pick<Runtime, "http" | "scheduler" | "randomId">;
  auth: AuthPort;
  baseUrl?: string;
  /** Further headers, asked for with every attempt. */
  headers?: () => Record<string, string>;
  retry?: Partial<RetryPolicy>;
  onError?: (operationId: string, error: unknown) => void;
  /** Hears of each call that the service has answered well: the reply's date, and when it was asked for. */
  onReply?: (date: string | undefined, askedAt: number) => void;
  /** Hears of each write that has taken effect. */
  onWritten?: (operationId: CallableId) => void;
  /** Rises with whatever tells that the service's data may have changed. */
  news?: () => number;
  /** Wall-clock milliseconds. */
  now?: () => number;
};

export type ApiCallOptions = {
  signal?: AbortSignalLike;
  /** Reads have none; any other call gets one by itself unless it is named here. */
  idempotencyKey?: string;
  /** If not said: on for reads, and for writes that the contract calls repeatable. */
  retry?: boolean;
  /** False leaves it to the caller to wait when the service has had too many requests. */
  retryRateLimited?: boolean;
  keepalive?: boolean;
  /** Lets all other reads go first. */
  background?: boolean;
  /** When the user asked for a write, if something else had to come before it. By the wall clock. */
  askedAt?: number;
};

/** What follows the id in a call. The parameters may be left out where none is required. */
type CallArguments<Id extends CallableId> =
  [params: ParamsOf<Id>, options?: ApiCallOptions] | (Empty extends ParamsOf<Id> ? [] : never);

export type ApiClient = {
  /**
   * Calls an operation of the service and gives its reply, an empty record if it has no body.
   * Nulls are left out of it, and a reply that is no record fails like one that is no JSON.
   * Fails with `ApiError`, `NetworkError` or `HttpAbortError`. The client sets no time-out: abort for one.
   */
  call<Id extends CallableId>(operationId: Id, ...rest: CallArguments<Id>): Promise<ReplyOf<Id>>;
};

export function createApiClient(options: ApiClientOptions): ApiClient {
  const { runtime, auth, baseUrl = "", headers, news, now = Date.now } = options;
  const { onError, onReply, onWritten } = options;
  const tokens = new TokenRenewal(auth);
  const sender = new RequestSender({
    runtime,
    tokens,
    baseUrl: baseUrl.replace(/\/$/, ""),
    headers,
    policy: { ...DEFAULT_RETRY, ...options.retry },
    now,
  });
  const reads = new SharedReads();
  const writes = new Writes({ randomId: runtime.randomId, now });
  /** Rises when a write begins and when it ends, so that no later read joins an earlier one. */
  let changes = 0;

  async function send(operationId: CallableId, plan: RequestPlan, how: SendOptions) {
    try {
      const reply = await sender.send(plan, how);
      onReply?.(reply.date, how.askedAt);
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
  function sharedRead(operationId: CallableId, plan: RequestPlan, how: SendOptions) {
    const key = JSON.stringify([
      tokens.identity,
      tokens.counts.succeeded,
      changes,
      news?.(),
      how.retry,
      how.retryRateLimited,
      how.entry.urgency,
      plan.url,
    ]);
    return reads.read(key, how.entry, () => send(operationId, plan, how));
  }

  async function call(
    operationId: CallableId,
    params?: RequestParams,
    { idempotencyKey, background, ...options }: ApiCallOptions = {},
  ) {
    const plan = planRequest(operationId, params);
    const declared: Entry = ownValue(calls, operationId) ?? { needs: [] };
    const entry: Entry = background ? { ...declared, urgency: 0 } : declared;
    const isRead = plan.method === "GET";
    const isRepeatable = entry.write === "repeatable" || entry.write === "patient";
    const retry = options.retry ?? (isRead || isRepeatable);
    const retryRateLimited = options.retryRateLimited ?? true;
    const askedAt = options.askedAt ?? now();
    const how = { ...options, entry, askedAt, retry, retryRateLimited };
    if (isRead && !options.signal && !options.keepalive) return sharedRead(operationId, plan, how);
    if (isRead) return (await send(operationId, plan, how)).value;
    changes += 1;
    try {
      const write = { operationId, plan, options: how, ownKey: idempotencyKey };
      const reply = await writes.send(write, (options) => send(operationId, plan, options));
      if (entry.write !== "asksOnly") callOut(onWritten, operationId);
      return reply.value;
    } finally {
      changes += 1;
    }
  }

  // The one place that takes the service at its word: no more is checked than an entry's `needs`.
  return { call: call as ApiClient["call"] };
}
