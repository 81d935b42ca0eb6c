import { dateMsg, isSameDay } from "@/core/days";
import type { ZhEnMsg } from "@/core/pair";
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";
import { twoDigits } from "@/timeline/notices/clock";
import { type KeyedMsg, msgText } from "./keyedMsg";

/** A time text from the service, or milliseconds since the epoch. */
export type DateValue = string | number | undefined | null;

export const MINUTE = 60_000;

/** How long ago something was; from a week on its date, which `timeText` writes. */
export function relativeTime(iso: string | undefined | null, now: number): KeyedMsg {
  const at = timeOf(iso);
  if (!iso || at === undefined) return { key: "" };
  const minutes = Math.floor(Math.max(0, now - at) / MINUTE);
  if (minutes < 1) return { key: textKey("now") };
  if (minutes < 60) return { key: textKey("{n}m"), vars: { n: minutes } };
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return { key: textKey("{n}h"), vars: { n: hours } };
  const days = Math.floor(hours / 24);
  if (days === 1) return { key: textKey("Yesterday") };
  if (days < 7) return { key: textKey("{n}d"), vars: { n: days } };
  return { key: "date", vars: { iso } };
}

/** The text of what `relativeTime` gave. */
export function timeText(msg: KeyedMsg, now: number, translator: Translator): string {
  if (msg.key === "date") return formatDate(msg.vars?.iso, now, translator);
  return msg.key && msgText(msg, translator);
}

/**
 * Month and day as in "Mar 5", with the year unless it is that of `now`. In the given zone if the
 * device knows it, else in its own.
 */
export function formatDate(
  value: DateValue,
  now: number,
  { zhEn }: Pick<Translator, "zhEn">,
  timeZone?: string,
): string {
  const time = timeOf(value);
  if (time === undefined) return "";
  const at = (timeZone && dayInZone(time, timeZone)) || time;
  const sameYear = new Date(at).getFullYear() === new Date(now).getFullYear();
  return zhEn(sameYear ? dateMsg(at) : fullDateMsg(at));
}

/** Month and day as in "Mar 5", whatever the year. */
export function shortDate(value: DateValue, { zhEn }: Pick<Translator, "zhEn">): string {
  const at = timeOf(value);
  return at === undefined ? "" : zhEn(dateMsg(at));
}

/** Month, day and year, also for a day of this year. */
export function longDate(value: DateValue, { zhEn }: Pick<Translator, "zhEn">): string {
  const at = timeOf(value);
  return at === undefined ? "" : zhEn(fullDateMsg(at));
}

function fullDateMsg(at: number): ZhEnMsg {
  const { zh, en } = dateMsg(at);
  const year = new Date(at).getFullYear();
  return { zh: `${year}年${zh}`, en: `${en}, ${year}` };
}

/**
 * The time of day as in "09:05", in the given zone if the device knows it, else in its own. Another zone stands
 * behind it, as in "04:05 GMT+0".
 */
export function formatTime(value: DateValue, timeZone?: string): string {
  const at = timeOf(value);
  if (at === undefined) return "";
  const date = new Date(at);
  const time =
    (timeZone && timeInZone(at, timeZone)) ||
    `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
  return [time, otherZone(at, timeZone)].filter(Boolean).join(" ");
}

/** The time of day, after the date unless that is today's. */
export function formatMoment(value: DateValue, now: number, translator: Translator): string {
  const at = timeOf(value);
  const day = at === undefined || isSameDay(at, now) ? "" : formatDate(at, now, translator);
  return `${day} ${formatTime(at)}`.trim();
}

/** Seconds as on a stopwatch: "01:05", and "100:00" beyond an hour. */
export function clock(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds));
  return `${twoDigits(Math.floor(whole / 60))}:${twoDigits(whole % 60)}`;
}

/** A length of time for a sentence, without hours: an hour is "60m 0s". */
export function humanDuration(seconds: number): KeyedMsg {
  const whole = Math.max(0, Math.floor(seconds));
  if (whole < 60) return { key: textKey("{n}s"), vars: { n: whole } };
  return { key: textKey("{m}m {s}s"), vars: { m: Math.floor(whole / 60), s: whole % 60 } };
}

/** A zone's distance from Greenwich at that time, as in "GMT+8"; nothing for one that the device doesn't know. */
export function gmtLabel(at: number, timeZone: string): string | undefined {
  const offset = minutesAhead(at, timeZone);
  if (offset === undefined) return undefined;
  const [hours, minutes] = [Math.floor(Math.abs(offset) / 60), Math.abs(offset) % 60];
  return `GMT${offset < 0 ? "-" : "+"}${hours}${minutes ? `:${twoDigits(minutes)}` : ""}`;
}

/** The same, but only if the clocks there show another time than the device's. */
export function otherZone(at: number, timeZone: string | undefined): string | undefined {
  const isHere = !timeZone || minutesAhead(at, timeZone) === -new Date(at).getTimezoneOffset();
  return isHere ? undefined : gmtLabel(at, timeZone);
}

/** How many minutes the zone is ahead of UTC at that time, if the device knows the zone. */
export function minutesAhead(at: number, timeZone: string): number | undefined {
  const day = dayInZone(at, timeZone);
  const time = timeInZone(at, timeZone);
  if (day === undefined || time === undefined) return undefined;
  const date = new Date(day);
  const [hours, minutes] = time.split(":").map(Number);
  const there = Date.UTC(date.getFullYear(), date.getMonth(), date.getDate(), hours, minutes);
  return Math.ceil((there - at) / MINUTE);
}

/** The midnight, by the device's clock, of the day that it is in the zone. */
function dayInZone(at: number, timeZone: string): number | undefined {
  const options = { year: "numeric", month: "numeric", day: "numeric", timeZone } as const;
  try {
    const [month = 0, day, year = 0] = new Intl.DateTimeFormat("en-US", options)
      .format(at)
      .split("/")
      .map(Number);
    return new Date(year, month - 1, day).getTime();
  } catch {
    return undefined;
  }
}

function timeInZone(at: number, timeZone: string): string | undefined {
  const options = { hour: "2-digit", minute: "2-digit", hourCycle: "h23", timeZone } as const;
  try {
    return new Intl.DateTimeFormat("en-US", options).format(at);
  } catch {
    return undefined;
  }
}

function timeOf(value: DateValue): number | undefined {
  const at = value ? new Date(value).getTime() : Number.NaN;
  return Number.isNaN(at) ? undefined : at;
}
