import type { KeyedMsg } from "@/common/format/keyedMsg";
import type { Schedule } from "@/core/contract/schedule";
import { textKey } from "@/i18n/textKey";

/** When a task runs, as the editor can change it. */
export type SchedulePlan = {
  /** "other" for what the editor has no controls for: it shows and keeps that as it is. */
  repeat: "daily" | "weekdays" | "interval" | "other";
  /** As in "09:00". */
  time: string;
  /** Whose clocks show that time; those of the device if absent. */
  timezone?: string;
  /** Minutes between two runs. */
  every: number;
  /** What the plan was read from. */
  cron: string;
  /** When a task runs that runs only once. */
  once?: string;
};

/** Minutes. */
export const EVERY: readonly number[] = [15, 20, 30, 60];
export const DEFAULT_TIME = "09:00";

const AT_TIME = /^(\d{1,2}) (\d{1,2}) \* \* (\*|1-5)$/;
const EVERY_MINUTES = /^\*\/(\d+) \* \* \* \*$/;
const HOURLY = "0 * * * *";

/** Reads the few forms of a cron that the editor can write. */
export function readPlan(cron?: string, runOnceAt?: string, timezone?: string): SchedulePlan {
  const text = cron?.trim() ?? "";
  const plan: SchedulePlan = { repeat: "other", time: DEFAULT_TIME, every: 30, cron: text };
  if (runOnceAt) return { ...plan, once: runOnceAt };
  const [, minute = "", hour = "", days] = AT_TIME.exec(text) ?? [];
  if (days && Number(minute) < 60 && Number(hour) < 24) {
    const time = `${hour.padStart(2, "0")}:${minute.padStart(2, "0")}`;
    return { ...plan, repeat: days === "*" ? "daily" : "weekdays", time, timezone };
  }
  const every = text === HOURLY ? 60 : Number(EVERY_MINUTES.exec(text)?.[1]);
  return EVERY.includes(every) ? { ...plan, repeat: "interval", every } : plan;
}

/** It runs at a time of day. */
export const isTimed = ({ repeat }: SchedulePlan) => repeat === "daily" || repeat === "weekdays";

export function planCron({ repeat, time, every, cron }: SchedulePlan): string {
  if (repeat === "other") return cron;
  if (repeat === "interval") return every === 60 ? HOURLY : `*/${every} * * * *`;
  const [hour, minute] = time.split(":").map(Number);
  return `${minute} ${hour} * * ${repeat === "daily" ? "*" : "1-5"}`;
}

export function planLabel({ repeat, time, every, once, cron }: SchedulePlan): KeyedMsg {
  if (repeat === "daily") return { key: textKey("Daily {time}"), vars: { time } };
  if (repeat === "weekdays") return { key: textKey("Weekdays {time}"), vars: { time } };
  if (repeat === "interval") {
    if (every === 60) return { key: textKey("Every 1 hour") };
    return { key: textKey("Every {n} min"), vars: { n: every } };
  }
  return once ? { key: textKey("Once") } : { key: "{cron}", vars: { cron } };
}

export function intervalMsg(every: number): KeyedMsg {
  if (every === 60) return { key: textKey("1 hour") };
  return { key: textKey("{n} min"), vars: { n: every } };
}

/** Whether the plan still says what the schedule does, however that writes it. */
export function planUnchanged(plan: SchedulePlan, schedule: Schedule | undefined): boolean {
  if (!schedule) return false;
  const stored = readPlan(schedule.cron, schedule.run_once_at);
  if (plan.once || stored.once) return plan.once === stored.once;
  const sameClocks = !isTimed(plan) || plan.timezone === schedule.timezone;
  return sameClocks && planCron(plan) === planCron(stored);
}
