import { abortable } from "@/core/api/abortable";
import { AbortFlag } from "@/core/api/abortFlag";
import { isRecord, jsonOf } from "@/core/contract/outsideData";
import type { Runtime } from "@/core/ports";
import { GatewayError, NetworkError } from "./gatewayErrors";

export type GatewayReply = { status: number; body: unknown };

type CallOptions = { body?: Record<string, string>; bearer?: string; timeoutMs: number };

/** The gateway words its refusals in several ways. */
export function errorCode(body: unknown): string | null {
  if (!isRecord(body)) return null;
  const { error, code } = body;
  if (typeof error === "string") return error;
  if (isRecord(error) && typeof error.code === "string") return error.code;
  return typeof code === "string" ? code : null;
}

/** Calls the account gateway. It has a form of its own, so the API client is no help here. */
export class GatewayHttp {
  readonly #base: string;

  constructor(
    base: string,
    private readonly runtime: Pick<Runtime, "http" | "scheduler">,
  ) {
    this.#base = base.replace(/\/+$/, "");
  }

  /**
   * Resolves with any reply, whatever its status; rejects with `NetworkError` when there is none in
   * time.
   */
  async request(path: string, { body, bearer, timeoutMs }: CallOptions): Promise<GatewayReply> {
    const { http, scheduler } = this.runtime;
    const headers: Record<string, string> = { Accept: "application/json" };
    if (body) headers["Content-Type"] = "application/json";
    if (bearer) headers.Authorization = `Bearer ${bearer}`;
    const signal = new AbortFlag();
    const timer = scheduler.setTimeout(() => signal.abort(), timeoutMs);
    const transfer = async () => {
      const response = await http.send({
        method: "POST",
        url: `${this.#base}/${path}`,
        headers,
        signal,
        ...(body ? { body: JSON.stringify(body) } : {}),
      });
      return { status: response.status, body: jsonOf(await response.text()) };
    };
    try {
      return await abortable(transfer(), signal);
    } catch (cause) {
      throw new NetworkError({ cause });
    } finally {
      scheduler.clearTimeout(timer);
    }
  }

  /** The body of a successful reply; fails with `GatewayError` for any other. */
  async post(path: string, options: CallOptions): Promise<unknown> {
    const { status, body } = await this.request(path, options);
    if (status < 200 || status > 299) throw new GatewayError(status, errorCode(body));
    return body;
  }
}
