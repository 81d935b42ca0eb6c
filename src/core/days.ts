import type { ZhEnMsg } from "./pair";

/**
 * Calendar days of the device's time zone. A day has 23 or 25 hours when clocks change, so nothing
 * here counts in steps of 24 hours. Times are milliseconds since the epoch.
 */

/** How many midnights lie between two times: 0 for the same day, 1 when `at` was yesterday. */
export function dayDifference(at: number, now: number): number {
  return dayNumber(now) - dayNumber(at);
}

export function isSameDay(a: number, b: number): boolean {
  return dayNumber(a) === dayNumber(b);
}

/** When the day after `now` begins: the moment at which "today" stops being true. */
export function nextMidnight(now: number): number {
  const date = new Date(now);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1).getTime();
}

/** A day by month and date, as in "Mar 5". */
export function dateMsg(at: number): ZhEnMsg {
  const date = new Date(at);
  const day = date.getDate();
  return { zh: `${date.getMonth() + 1}月${day}日`, en: `${MONTHS[date.getMonth()]} ${day}` };
}

export function weekdayMsg(at: number): ZhEnMsg {
  const day = new Date(at).getDay();
  return { zh: `周${"日一二三四五六"[day]}`, en: `${WEEKDAYS[day]}` };
}

const WEEKDAYS = "Sun Mon Tue Wed Thu Fri Sat".split(" ");
const MONTHS = "Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec".split(" ");

/** The date as if it were one in UTC, where all days are equally long. */
function dayNumber(at: number): number {
  const date = new Date(at);
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000;
}
