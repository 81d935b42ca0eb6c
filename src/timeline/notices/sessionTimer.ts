import type { Schedule } from "@/core/contract/schedule";
import type { ZhEnMsg } from "@/core/pair";
import { parseTime } from "../text/parseTime";
import { SESSION_TIMER_PANEL_MSG } from "./timerPanelTexts";

/** A timer with at most this long to live is about to expire. */
export const TIMER_EXPIRING_MS = 86_400_000;

/** What the ids of messages begin with that a timer sent. */
export const TIMER_MSG_PREFIX = "wb_timer_";

const MINUTES_MAX = 10_080;
const NAME_MAX = 64;

export type TimerState = "active" | "expiring" | "expired" | "off";

export type NewTimer = {
  prompt: string;
  name?: string;
  mode: "delay" | "cron";
  minutes?: number;
  cron?: string;
};

export function isOnceTimer(timer: Schedule): boolean {
  return !timer.cron && Boolean(timer.run_once_at);
}

export function isSessionTimer(timer: Schedule): boolean {
  return timer.scope === "session";
}

export function enabledTimers(timers: readonly Schedule[]): Schedule[] {
  return timers.filter((timer) => timer.enabled);
}

/** An expired timer counts as expired even when it was turned off: only renewing brings it back. */
export function timerState(timer: Schedule, now: number = Date.now()): TimerState {
  const expiry = isOnceTimer(timer) ? undefined : parseTime(timer.expires_at);
  if (expiry !== undefined && expiry <= now) return "expired";
  if (!timer.enabled) return "off";
  return expiry !== undefined && expiry - now <= TIMER_EXPIRING_MS ? "expiring" : "active";
}

/** What happens when the session is busy at the timer's time: "skip" or "queue". */
export function timerBusyPolicy(timer: Schedule): string {
  return timer.spec?.on_busy || (isOnceTimer(timer) ? "queue" : "skip");
}

export function timerBusyMsg(policy: string): ZhEnMsg {
  return policy === "queue" ? SESSION_TIMER_PANEL_MSG.busyQueue : SESSION_TIMER_PANEL_MSG.busySkip;
}

export function timerBusyText(policy: string): string {
  return timerBusyMsg(policy).zh;
}

/** Renewing turns an expired timer on again; one that the user turned off stays off. */
export function renewTimerRequest(timer: Schedule, now: number = Date.now()) {
  const { prompt, on_busy, notify_on } = timer.spec ?? {};
  return {
    task_id: timer.task_id,
    name: timer.name,
    source_session_id: timer.source_session_id,
    cron: timer.cron,
    timezone: timer.timezone,
    scope: "session",
    kind: "agent",
    spec: { prompt, ...(on_busy && { on_busy }), ...(notify_on ? { notify_on } : undefined) },
    enabled: Boolean(timer.enabled) || timerState(timer, now) === "expired",
    renew: true,
  };
}

/** Throws with a text to show when the form can't be sent as it is. */
export function createTimerRequest(
  sourceSessionId: string,
  form: NewTimer,
  timezone: string,
  language: keyof ZhEnMsg = "zh",
) {
  const prompt = form.prompt.trim();
  if (!prompt) throw new Error(SESSION_TIMER_PANEL_MSG.needPrompt[language]);
  const base = {
    scope: "session",
    name: [...(form.name?.trim() || prompt)].slice(0, NAME_MAX).join(""),
    kind: "agent",
    source_session_id: sourceSessionId,
    timezone,
    spec: { prompt },
  };
  if (form.mode === "delay") {
    const { minutes } = form;
    if (!minutes || !Number.isInteger(minutes) || minutes < 1 || minutes > MINUTES_MAX) {
      throw new Error(SESSION_TIMER_PANEL_MSG.badMinutes[language]);
    }
    return { ...base, delay_seconds: minutes * 60 };
  }
  const cron = form.cron?.trim() ?? "";
  if (cron.split(/\s+/).length !== 5) throw new Error(SESSION_TIMER_PANEL_MSG.needCron[language]);
  return { ...base, cron };
}
