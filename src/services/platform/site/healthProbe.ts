import type { Site } from "@/config/sites";
import { within } from "@/core/api/abortable";
import { fieldsOf, jsonOf, trimmedText } from "@/core/contract/outsideData";
import type { Scheduler } from "@/core/ports";
import { UNCACHED } from "../uncached";

export type ProbeResult =
  | { ok: true; country?: string }
  /** `error` is a short text for diagnostics, without addresses. */
  | { ok: false; error: string };

/** Checks a site's health, until the deadline on the scheduler's clock. Never rejects. */
export type HealthProbe = (site: Site, deadline?: number) => Promise<ProbeResult>;

export type ProbeFetch = (
  url: string,
  init: Pick<RequestInit, "method" | "cache" | "headers" | "credentials" | "redirect" | "signal">,
) => Promise<Pick<Response, "ok" | "status" | "redirected" | "headers" | "text">>;

type Reply = { status: number; ok: boolean; redirected: boolean; country?: string; body: string };

const PROBE_TIMEOUT_MS = 3000;
const PROBE_ATTEMPTS = 2;
const LONGEST_BODY = 65_536;

function countryCode(value: unknown): string | undefined {
  const code = trimmedText(value).toUpperCase();
  return /^[A-Z]{2}$/.test(code) ? code : undefined;
}

/** Nothing for a body that is too long or no JSON. */
const parseFields = (body: string): Readonly<Record<string, unknown>> =>
  fieldsOf(body.length > LONGEST_BODY ? undefined : jsonOf(body));

class ProbeTimeout extends Error {
  override name = "TimeoutError";
  override message = "timeout";
}

function failureText(error: unknown): string {
  const { name, message } = error instanceof Error ? error : new Error(String(error));
  if (name === "TimeoutError" || name === "AbortError") return "timeout";
  return message.replace(/https?:\/\/\S*/gi, "<url>").slice(0, 80) || "error";
}

export function createHealthProbe(
  fetch: ProbeFetch,
  scheduler: Scheduler,
  { timeoutMs = PROBE_TIMEOUT_MS, attempts = PROBE_ATTEMPTS } = {},
): HealthProbe {
  async function exchange(url: string, signal: AbortSignal): Promise<Reply> {
    const response = await fetch(url, {
      method: "GET",
      cache: "no-store",
      headers: UNCACHED,
      credentials: "omit",
      redirect: "error",
      signal,
    });
    const { ok, status, redirected, headers } = response;
    const body = ok && !redirected ? await response.text() : "";
    return { ok, status, redirected, body, country: countryCode(headers.get("x-wb-country")) };
  }

  /** Fails when the whole exchange takes longer than `limitMs`; what arrives later is dropped. */
  const get = (url: string, limitMs: number): Promise<Reply> =>
    within(
      scheduler,
      limitMs,
      (signal) => exchange(url, signal),
      () => new ProbeTimeout(),
    );

  async function lookUpCountry(site: Site, limitMs: number): Promise<string | undefined> {
    if (limitMs <= 0) return undefined;
    const reply = await get(`${site.apiBase}/v1/geo`, limitMs).catch(() => undefined);
    return countryCode(parseFields(reply?.body ?? "").country);
  }

  return async (site, deadline = Number.POSITIVE_INFINITY) => {
    const timeLeft = () => Math.min(timeoutMs, deadline - scheduler.now());

    async function attempt(): Promise<ProbeResult> {
      const reply = await get(`${site.apiBase}/healthz`, timeLeft());
      if (reply.redirected) return { ok: false, error: "redirect" };
      if (!reply.ok) return { ok: false, error: `http ${reply.status}` };
      if (parseFields(reply.body).status !== "ok") return { ok: false, error: "bad body" };
      // Only the second site needs a country to be judged by.
      const country =
        reply.country ??
        (site.id === "fallback" ? await lookUpCountry(site, timeLeft()) : undefined);
      return { ok: true, country };
    }

    let result: ProbeResult = { ok: false, error: "budget" };
    for (let tries = 0; tries < attempts && !result.ok && timeLeft() > 0; tries += 1) {
      result = await attempt().catch((error) => ({ ok: false, error: failureText(error) }));
    }
    return result;
  };
}
