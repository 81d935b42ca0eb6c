import type { KeyedMsg } from "@/common/format/keyedMsg";
import { minutesAhead } from "@/common/format/times";
import type { Schedule } from "@/core/contract/schedule";
import { dayDifference } from "@/core/days";
import { userTimeZone } from "@/data/usage/usageQuery";
import { textKey } from "@/i18n/textKey";
import { twoDigits } from "@/timeline/notices/clock";
import { DEFAULT_TIME, planUnchanged, type SchedulePlan } from "./schedulePlan";

/** When an edited plan would run next, by the device's clock. */
export function nextRunLocal(plan: SchedulePlan, now: Date): Date | undefined {
  if (plan.repeat === "other") return undefined;
  if (plan.repeat === "interval") {
    const minutes = now.getHours() * 60 + now.getMinutes();
    const next = timeToDate("00:00", now);
    next.setMinutes(Math.ceil((minutes + 1) / plan.every) * plan.every);
    return next;
  }
  const next = timeToDate(plan.time, now);
  const isFree = () => plan.repeat === "weekdays" && (next.getDay() === 0 || next.getDay() === 6);
  // By the calendar: the night in which the clocks change isn't 24 hours long.
  while (next <= now || isFree()) next.setDate(next.getDate() + 1);
  return next;
}

/** When the plan in the editor runs next, and the zone of its times: the schedule's own until it is changed. */
export function planTimes(plan: SchedulePlan, schedule: Schedule | undefined, openedAt: Date) {
  const unchanged = planUnchanged(plan, schedule);
  const timezone = (unchanged && schedule?.timezone) || deviceTimezone();
  const isHere = timezone === deviceTimezone();
  // Only the service can tell when a plan of another zone runs, and it doesn't for a paused task.
  const ownNext = isHere ? nextRunLocal(plan, openedAt) : undefined;
  const next = unchanged && schedule?.next_run_at ? new Date(schedule.next_run_at) : ownNext;
  // A zone may have other hours by then.
  return { next, isHere, tz: gmtLabel(next ?? openedAt, timezone) };
}

/** Further away than tomorrow it is a "date", which the caller writes in its own short form. */
export function nextRunMsg(at: Date | undefined, now: Date): KeyedMsg {
  if (!at) return { key: "—" };
  const time = dateToTime(at);
  const days = -dayDifference(at.getTime(), now.getTime());
  if (days === 0) return { key: textKey("Today {time}"), vars: { time } };
  if (days === 1) return { key: textKey("Tomorrow {time}"), vars: { time } };
  return { key: "date", vars: { iso: at.toISOString(), time } };
}

export function timeToDate(time: string, base: Date): Date {
  const [, hour, minute] = /^(\d{1,2}):(\d{2})$/.exec(time) ?? [time, ...DEFAULT_TIME.split(":")];
  const date = new Date(base);
  date.setHours(Math.min(Number(hour), 23), Math.min(Number(minute), 59), 0, 0);
  return date;
}

export function dateToTime(date: Date): string {
  return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}

export const deviceTimezone = (): string => userTimeZone() ?? "UTC";

/** A zone's distance from Greenwich at that time, as in "GMT+8"; nothing for one that the device doesn't know. */
export function gmtLabel(date: Date, timeZone: string): string | undefined {
  const offset = minutesAhead(date.getTime(), timeZone);
  if (offset === undefined) return undefined;
  const [hours, minutes] = [Math.floor(Math.abs(offset) / 60), Math.abs(offset) % 60];
  return `GMT${offset < 0 ? "-" : "+"}${hours}${minutes ? `:${twoDigits(minutes)}` : ""}`;
}
