import { RESTART_CLOSE_CODES } from "../contract/frames";
import { fieldsOf, jsonOf } from "../contract/outsideData";

/** How long the client waits before it connects again. Every delay is spread, so that clients don't come back all at once. */
export const RECONNECT = {
  /** By attempt; the last one holds for all later attempts. */
  backoffStepsMs: [1000, 2000, 5000, 10_000, 30_000],
  jitterMin: 0.5,
  jitterMax: 1.5,
  /** Longest back-off, and longest wait that the service can ask for. */
  maxMs: 30_000,
  restartCloseCodes: RESTART_CLOSE_CODES,
  restartSpreadMs: 3000,
  restartWindowMs: 180_000,
  fastRetryBaseMs: 2000,
  fastRetrySpreadMs: 1000,
  rateLimitedDefaultMs: 5000,
  rateLimitedJitterMs: 1000,
  kickSpreadMs: 1500,
} as const;

export type ReconnectTimings = {
  /** First back-off step; the others scale with it. */
  backoffBaseMs: number;
  backoffMaxMs: number;
  backgroundBackoffMaxMs: number;
  /** Longest delay after the first loss of a live connection. */
  firstLossDelayMs: number;
};

/** A connection that ended or never came about. */
export type Loss = {
  /** Its handshake had completed. */
  live: boolean;
  /** How the service closed it, if it did. */
  close?: { code: number; reason: string };
};

export type ReconnectSituation = {
  loss: Loss;
  /** Attempts since the last stable connection. */
  attempt: number;
  now: number;
  /** End of the time in which the service is known to restart. */
  restartUntil?: number;
  offline: boolean;
  foreground: boolean;
  timings: ReconnectTimings;
  /** One random number from 0 to 1 for the whole decision. */
  draw: number;
};

export type ReconnectPlan = {
  delayMs: number;
  /** Whether the coming attempt makes the next back-off longer. */
  counts: boolean;
  restartUntil?: number;
};

export function planReconnect(situation: ReconnectSituation): ReconnectPlan {
  const { loss, attempt, now, offline, foreground, timings, draw } = situation;
  if (offline) {
    return {
      delayMs: offlineRetryMs(timings, draw),
      counts: true,
      restartUntil: situation.restartUntil,
    };
  }
  const restarting = situation.restartUntil !== undefined && now < situation.restartUntil;
  const restartUntil = restarting ? situation.restartUntil : undefined;
  const restartClose = isRestartClose(loss.close?.code);
  if (restartClose && !restarting) {
    return {
      delayMs: restartDelayMs(loss.close?.reason ?? "", draw),
      counts: false,
      restartUntil: now + RECONNECT.restartWindowMs,
    };
  }
  if (restarting && !restartClose && !loss.live) {
    const delayMs = RECONNECT.fastRetryBaseMs + spread(draw, RECONNECT.fastRetrySpreadMs);
    return { delayMs, counts: false, restartUntil };
  }
  const plan = { counts: true, restartUntil };
  if (loss.live && attempt === 0 && !restartClose) {
    return { ...plan, delayMs: Math.round(clamp(draw) * timings.firstLossDelayMs) };
  }
  if (!foreground && attempt >= RECONNECT.backoffStepsMs.length) {
    return { ...plan, delayMs: offlineRetryMs(timings, draw) };
  }
  const scale = timings.backoffBaseMs / 1000;
  return { ...plan, delayMs: backoffMs(attempt, draw, scale, timings.backoffMaxMs) };
}

export function backoffMs(
  attempt: number,
  draw: number,
  scale = 1,
  cap: number = RECONNECT.maxMs,
): number {
  const { backoffStepsMs: steps, jitterMin, jitterMax } = RECONNECT;
  const step = steps[Math.min(Math.max(Math.trunc(attempt), 0), steps.length - 1)] ?? cap;
  return Math.min(
    cap,
    Math.round(step * scale * (jitterMin + clamp(draw) * (jitterMax - jitterMin))),
  );
}

/** Offline, or for long in the background: a try now and then, in case nobody tells that the network is back. */
export function offlineRetryMs(timings: ReconnectTimings, draw: number): number {
  const longest = Math.max(timings.backoffMaxMs, timings.backgroundBackoffMaxMs);
  return Math.round(longest * (0.5 + clamp(draw) * 0.5));
}

/** The wait that a restarting service asks for in its close reason, if it does. */
export function parseCloseReason(reason: string): number | undefined {
  const wait = fieldsOf(jsonOf(reason)).retry_after_ms;
  return isWait(wait) ? Math.min(wait, RECONNECT.maxMs) : undefined;
}

export function restartDelayMs(reason: string, draw: number): number {
  return parseCloseReason(reason) ?? spread(draw, RECONNECT.restartSpreadMs);
}

/** The header "Retry-After" when it is given in seconds. */
export function retryAfterMs(header: string | undefined): number | undefined {
  const text = header?.trim() ?? "";
  return /^[0-9]+$/.test(text) ? Number(text) * 1000 : undefined;
}

export function rateLimitedDelayMs(waitMs: number | undefined, draw: number): number {
  const wait = Math.min(waitMs ?? RECONNECT.rateLimitedDefaultMs, RECONNECT.maxMs);
  return wait + spread(draw, RECONNECT.rateLimitedJitterMs);
}

export function isRestartClose(code: number | undefined): boolean {
  return code !== undefined && RECONNECT.restartCloseCodes.includes(code);
}

export function isWait(value: unknown): value is number {
  return Number.isInteger(value) && (value as number) >= 0;
}

export function spread(draw: number, ms: number): number {
  return Math.floor(clamp(draw) * ms);
}

function clamp(draw: number): number {
  return Number.isFinite(draw) ? Math.min(Math.max(draw, 0), 1) : 0;
}
