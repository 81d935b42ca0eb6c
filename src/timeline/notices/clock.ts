import { dateMsg, isSameDay } from "@/core/days";
import type { ZhEnMsg } from "@/core/pair";
import { parseTime } from "../text/parseTime";

/** The local time of day, as in 09:05. */
export function clockHM(time: string | undefined): string | undefined {
  const at = parseTime(time);
  if (at === undefined) return undefined;
  const date = new Date(at);
  return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}

/** The time of day, with the date in front when that isn't the day of `now`. */
export function clockMsg(time: string | undefined, now: number = Date.now()): ZhEnMsg | undefined {
  const at = parseTime(time);
  const clock = clockHM(time);
  if (at === undefined || clock === undefined) return undefined;
  if (isSameDay(at, now)) return { zh: clock, en: clock };
  const date = dateMsg(at);
  return { zh: `${date.zh} ${clock}`, en: `${date.en}, ${clock}` };
}

export function twoDigits(value: number): string {
  return String(value).padStart(2, "0");
}
