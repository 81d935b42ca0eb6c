import type { KeyedMsg } from "@/common/format/keyedMsg";
import { gmtLabel, MINUTE, minutesAhead, otherZone } from "@/common/format/times";
import type { Schedule } from "@/core/contract/schedule";
import { dayDifference } from "@/core/days";
import { userTimeZone } from "@/data/usage/usageQuery";
import { textKey } from "@/i18n/textKey";
import { twoDigits } from "@/timeline/notices/clock";
import { DEFAULT_TIME, isTimed, planUnchanged, type SchedulePlan } from "./schedulePlan";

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

/** The same by the clocks of another zone. */
function nextRunIn(timezone: string, plan: SchedulePlan, now: Date): Date | undefined {
  /** By how much the clocks there are ahead of the device's. */
  const lead = (at: Date) => {
    const here = -at.getTimezoneOffset();
    return ((minutesAhead(at.getTime(), timezone) ?? here) - here) * MINUTE;
  };
  const next = nextRunLocal(plan, new Date(now.getTime() + lead(now)));
  return next && new Date(next.getTime() - lead(next));
}

/** The zone in which the plan is meant. An interval that was changed counts by the device's clocks. */
export function planZone(plan: SchedulePlan, schedule: Schedule | undefined): string {
  const stored = planUnchanged(plan, schedule) ? schedule?.timezone : undefined;
  return (isTimed(plan) ? plan.timezone : stored) || deviceTimezone();
}

/** When the plan in the editor runs next, and the zone of its times. */
export function planTimes(plan: SchedulePlan, schedule: Schedule | undefined, openedAt: Date) {
  const unchanged = planUnchanged(plan, schedule);
  const timezone = planZone(plan, schedule);
  const next =
    unchanged && schedule?.next_run_at
      ? new Date(schedule.next_run_at)
      : nextRunIn(timezone, plan, openedAt);
  // A zone may have other hours by then.
  const at = (next ?? openedAt).getTime();
  return { next, isHere: !otherZone(at, timezone), tz: gmtLabel(at, timezone) };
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
