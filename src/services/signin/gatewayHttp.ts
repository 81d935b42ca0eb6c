import { abortable } from "@/core/api/abortable";
import { AbortFlag } from "@/core/api/abortFlag";
import { parseBody } from "@/core/api/readReply";
import { isRecord } from "@/core/contract/outsideData";
import type { AbortSignalLike, Runtime } from "@/core/ports";
import { GatewayError, NetworkError } from "./gatewayErrors";

/** The body is undefined when its text is no JSON. */
export type GatewayReply = { status: number; body: unknown };

/** A time-out that comes so late has slept with the phone. */
const SLEPT_MS = 2000;

/** For calls without a limit of their own. On a poor line the reply to a renewal may take most of it. */
const TIMEOUT_MS = 30_000;

/**
 * The gateway takes a spent refresh token for half a minute more. After half of that, whoever still waits
 * for its reply asks once more, so that also a slow request comes in time.
 */
const ASK_AGAIN_MS = 15_000;

type CallOptions = {
  body?: Record<string, string>;
  bearer?: string;
  signal?: AbortSignalLike;
  timeoutMs?: number;
};

/** The gateway words its refusals in several ways. */
export function errorCode(body: unknown): string | null {
  if (!isRecord(body)) return null;
  const { error, code } = body;
  if (typeof error === "string") return error;
  if (isRecord(error) && typeof error.code === "string") return error.code;
  return typeof code === "string" ? code : null;
}

function unlessLost(error: unknown): void {
  if (!(error instanceof NetworkError)) throw error;
}

/** Calls the account gateway. It has a form of its own, so the API client is no help here. */
export class GatewayHttp {
  readonly #base: string;

  constructor(
    base: string,
    private readonly runtime: Pick<Runtime, "http" | "scheduler">,
    /** Wall-clock milliseconds. */
    private readonly now: () => number,
  ) {
    this.#base = base.replace(/\/+$/, "");
  }

  /**
   * Resolves with any reply, whatever its status; rejects with `NetworkError` when there is none in
   * time.
   */
  async request(path: string, options: CallOptions): Promise<GatewayReply> {
    const { http } = this.runtime;
    const { body, bearer, signal, timeoutMs = TIMEOUT_MS } = options;
    const headers: Record<string, string> = { Accept: "application/json" };
    if (body) headers["Content-Type"] = "application/json";
    if (bearer) headers.Authorization = `Bearer ${bearer}`;
    const end = new AbortFlag();
    signal?.addEventListener("abort", () => end.abort());
    const stopTimer = this.#startTimer(timeoutMs, () => end.abort());
    const transfer = async () => {
      const response = await http.send({
        method: "POST",
        url: `${this.#base}/${path}`,
        headers,
        signal: end,
        ...(body ? { body: JSON.stringify(body) } : {}),
      });
      return { status: response.status, body: parseBody(await response.text()) };
    };
    try {
      return await abortable(transfer(), end);
    } catch (cause) {
      throw new NetworkError({ cause });
    } finally {
      stopTimer();
    }
  }

  /**
   * A phone that was put away runs overdue timers on waking, before it hands over the reply that has
   * arrived. The reply brings the only refresh token that still works, so it gets its time anew.
   */
  #startTimer(ms: number, run: () => void): () => void {
    const { scheduler } = this.runtime;
    let timer: unknown;
    const start = () => {
      const startedAt = scheduler.now();
      const startedAtWall = this.now();
      timer = scheduler.setTimeout(() => {
        // The monotonic clock may have slept too.
        const passed = Math.max(scheduler.now() - startedAt, this.now() - startedAtWall);
        if (passed - ms > SLEPT_MS) start();
        else run();
      }, ms);
    };
    start();
    return () => scheduler.clearTimeout(timer);
  }

  /** The body of a successful reply; fails with `GatewayError` for any other. */
  async post(path: string, options: CallOptions): Promise<unknown> {
    const { status, body } = await this.request(path, options);
    // The gateway speaks JSON. A page is from something on the way to it, whose refusal ends no
    // sign-in.
    if (body === undefined && status < 500) throw new NetworkError();
    if (status < 200 || status > 299) throw new GatewayError(status, errorCode(body));
    return body;
  }

  /**
   * The same for what may arrive twice. It goes again when its reply is late, and when the connection is
   * lost: an iPhone that has slept learns only by its first request that it has none. The first success
   * counts, and ends the other request. To the gateway, a spent refresh token that comes late looks stolen.
   */
  async postRepeatable(path: string, options: CallOptions): Promise<unknown> {
    const answered = new AbortFlag();
    const ask = () => this.post(path, { ...options, signal: answered });
    const first = ask();
    const late = new Promise<void>((resolve) => this.#startTimer(ASK_AGAIN_MS, resolve));
    try {
      const reply = await Promise.race([first.catch(unlessLost), late]);
      if (reply) return reply;
      const second = ask();
      return await Promise.race([first.catch(() => second), second.catch(() => first)]);
    } finally {
      answered.abort();
    }
  }
}
