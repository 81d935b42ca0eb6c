import { type CallableId, calls, type ParamsOf, type ReplyOf } from "../contract/calls";
import type { Empty, Entry } from "../contract/entry";
import { ownValue } from "../ownValue";
import type { AbortSignalLike, AuthPort, Runtime } from "../ports";
import { HttpAbortError } from "./errors";
import { planRequest, type RequestParams, type RequestPlan } from "./planRequest";
import { RepeatedWrite } from "./repeatedWrite";
import { DEFAULT_RETRY, RequestSender, type RetryPolicy, type SendOptions } from "./requestSender";
import { SharedReads } from "./sharedReads";
import { TokenRenewal } from "./tokenRenewal";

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

/** Later than this a user who asks for the same again means a new one. */
const KEPT_KEY_MS = 5 * 60_000;

export function createApiClient(options: ApiClientOptions): ApiClient {
  const { runtime, auth, baseUrl = "", headers, onError, onReply, news, now = Date.now } = options;
  const { randomId } = runtime;
  const tokens = new TokenRenewal(auth);
  const sender = new RequestSender({
    runtime,
    tokens,
    baseUrl: baseUrl.replace(/\/$/, ""),
    headers,
    policy: { ...DEFAULT_RETRY, ...options.retry },
  });
  const reads = new SharedReads();
  /** By module of the service. */
  const lastWrites = new Map<string, RepeatedWrite>();
  /** Rises when a write begins and when it ends, so that no later read joins an earlier one. */
  let writes = 0;

  async function send(operationId: CallableId, plan: RequestPlan, how: SendOptions) {
    try {
      const reply = await sender.send(plan, how);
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
  function sharedRead(operationId: CallableId, plan: RequestPlan, how: SendOptions) {
    const key = JSON.stringify([
      tokens.identity,
      tokens.counts.succeeded,
      writes,
      news?.(),
      how.retry,
      how.retryRateLimited,
      plan.url,
    ]);
    return reads.read(key, how.entry, () => send(operationId, plan, how));
  }

  /**
   * A write that may be repeated goes out under the key of the same one before it, if only the answer
   * to that got lost: within five minutes, for the same user, and with no other write of its module
   * between them.
   */
  function sendWrite(
    operationId: CallableId,
    plan: RequestPlan,
    how: SendOptions,
    ownKey?: string,
  ) {
    const [module = ""] = operationId.split(".");
    const last = lastWrites.get(module) ?? new RepeatedWrite({ randomId, now }, KEPT_KEY_MS);
    lastWrites.set(module, last);
    const sendAs = (idempotencyKey: SendOptions["idempotencyKey"]) =>
      send(operationId, plan, { ...how, idempotencyKey });
    if (how.retry && !ownKey) {
      return last.send((keyFor) => sendAs((userId) => keyFor(JSON.stringify([userId, plan]))));
    }
    return sendAs(() => {
      if (how.entry.write !== "asksOnly") last.another();
      return ownKey ?? randomId();
    });
  }

  async function call(
    operationId: CallableId,
    params?: RequestParams,
    { idempotencyKey, ...options }: ApiCallOptions = {},
  ) {
    const plan = planRequest(operationId, params);
    const entry: Entry = ownValue(calls, operationId) ?? { needs: [] };
    const isRead = plan.method === "GET";
    const retry = options.retry ?? (isRead || entry.write === "repeatable");
    const retryRateLimited = options.retryRateLimited ?? true;
    const how = { ...options, entry, retry, retryRateLimited };
    if (isRead && !options.signal && !options.keepalive) return sharedRead(operationId, plan, how);
    if (isRead) return (await send(operationId, plan, how)).value;
    writes += 1;
    try {
      return (await sendWrite(operationId, plan, how, idempotencyKey)).value;
    } finally {
      writes += 1;
    }
  }

  // The one place that takes the service at its word: no more is checked than an entry's `needs`.
  return { call: call as ApiClient["call"] };
}
