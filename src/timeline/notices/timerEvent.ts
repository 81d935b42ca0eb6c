import { ownValue } from "@/core/ownValue";
import type { ZhEnMsg } from "@/core/pair";
import { parseTime } from "../text/parseTime";
import { clockHM } from "./clock";
import {
  SESSION_TIMER_MSG,
  TIMER_FAIL_FALLBACK_MSG,
  TIMER_FAIL_REASON_MSG,
} from "./sessionTimerTexts";

export type TimerEvent = {
  action?: string;
  name?: string;
  reason?: string;
  expires_at?: string;
};

const UNKNOWN: ZhEnMsg = { zh: "—", en: "—" };

/** The note above a message that a timer sent. */
export function timerTriggerMsg(name?: string): ZhEnMsg {
  return SESSION_TIMER_MSG.triggered(nameMsg(name));
}

export function timerTriggerLabel(name?: string): string {
  return timerTriggerMsg(name).zh;
}

export function timerEventMsg(event: TimerEvent): ZhEnMsg {
  const name = nameMsg(event.name);
  switch (event.action) {
    case "created":
    case "updated":
    case "renewed":
    case "deleted":
    case "expired":
      return SESSION_TIMER_MSG.ev[event.action](name);
    case "skipped":
      return SESSION_TIMER_MSG.ev.skipped(
        name,
        event.reason ? timerReasonMsg(event.reason) : UNKNOWN,
      );
    case "expiring":
      return SESSION_TIMER_MSG.ev.expiring(name, timerTimeMsg(event.expires_at));
    case "cancelled":
      return SESSION_TIMER_MSG.ev.cancelled(name, timerReasonMsg(event.reason));
    case "failed": {
      const reason = ownValue(TIMER_FAIL_REASON_MSG, event.reason ?? "");
      return SESSION_TIMER_MSG.ev.failed(name, reason ?? TIMER_FAIL_FALLBACK_MSG);
    }
    default:
      return SESSION_TIMER_MSG.ev.changed(name);
  }
}

export function timerEventText(event: TimerEvent): string {
  return timerEventMsg(event).zh;
}

export function timerEventTone(event: TimerEvent): "info" | "warning" {
  switch (event.action) {
    case "skipped":
    case "expiring":
    case "expired":
    case "failed":
      return "warning";
    default:
      return "info";
  }
}

export function isKnownTimerReason(reason: string | undefined): boolean {
  return ownValue(SESSION_TIMER_MSG.reasons, reason ?? "") !== undefined;
}

/** A reason that isn't known here shows as it came. */
export function timerReasonMsg(reason: string | undefined): ZhEnMsg {
  if (!reason) return { zh: "", en: "" };
  return ownValue(SESSION_TIMER_MSG.reasons, reason) ?? { zh: reason, en: reason };
}

export function timerReasonText(reason: string | undefined): string {
  return timerReasonMsg(reason).zh;
}

/** Date and time by numbers, as in 3/5, 14:05. */
export function timerTimeMsg(time: string | undefined): ZhEnMsg {
  const at = parseTime(time);
  const clock = clockHM(time);
  if (at === undefined || clock === undefined) return UNKNOWN;
  const date = new Date(at);
  const monthDay = `${date.getMonth() + 1}/${date.getDate()}`;
  return { zh: `${monthDay} ${clock}`, en: `${monthDay}, ${clock}` };
}

export function timerTime(time: string | undefined, language: keyof ZhEnMsg = "zh"): string {
  return timerTimeMsg(time)[language];
}

function nameMsg(name: string | undefined): ZhEnMsg {
  return name ? { zh: name, en: name } : SESSION_TIMER_MSG.entry;
}
