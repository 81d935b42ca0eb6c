import { textKey } from "@/i18n/textKey";
import { twoDigits } from "@/timeline/notices/clock";

/*
 * Times are milliseconds since the epoch, and days those of the device's calendar: a step of a day
 * leads to the next midnight, whether that is 23, 24 or 25 hours away.
 */

/** In days. */
export const RANGES = [7, 14, 30, 90, 365] as const;

export type UsageRange = (typeof RANGES)[number];

/** The service counts no more at once. */
export const MAX_WINDOW_DAYS = 366;

/** How long the service remembers what was used. */
export const RETENTION_DAYS = 365;

type RangeLook = { label: string; daysPerBar: number; unit: string };

const byDay = (label: string): RangeLook => ({ label, daysPerBar: 1, unit: textKey("By day") });

const LOOKS: Record<UsageRange, RangeLook> = {
  7: byDay(textKey("Last 7 days")),
  14: byDay(textKey("Last 14 days")),
  30: byDay(textKey("Last 30 days")),
  90: { label: textKey("Last 90 days"), daysPerBar: 7, unit: textKey("By week") },
  365: { label: textKey("All time"), daysPerBar: 30, unit: textKey("By month") },
};

/** For `t`. */
export const rangeLabel = (range: UsageRange) => LOOKS[range].label;

/** How many days one bar of the chart stands for. */
export const bucketSize = (range: UsageRange) => LOOKS[range].daysPerBar;

/** The same in words, for `t`. */
export const bucketUnit = (range: UsageRange) => LOOKS[range].unit;

/** The midnight at which a time's day begins, or that of a day so many days later. */
function midnight(at: number, daysLater = 0): number {
  const date = new Date(at);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + daysLater).getTime();
}

export const nextDay = (at: number) => midnight(at, 1);

/** The date as in "2026-03-05". */
export function ymd(at: number): string {
  const date = new Date(at);
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}

/** The midnight at which such a date begins. */
export function parseYmd(text: string): number {
  const [year, month, day] = text.split("-").map(Number);
  return new Date(year || 1970, (month || 1) - 1, day || 1).getTime();
}

/** As in "2026-03-05T00:00:00+05:30": the local time with what it is ahead of UTC at that moment. */
export function rfc3339Local(at: number): string {
  const date = new Date(at);
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(":");
  const ahead = -date.getTimezoneOffset();
  const minutes = Math.abs(ahead);
  const offset = `${twoDigits(Math.floor(minutes / 60))}:${twoDigits(minutes % 60)}`;
  return `${ymd(at)}T${time}${ahead < 0 ? "-" : "+"}${offset}`;
}

/** The last days up to and including today. */
export function rangeDays(days: number, now = Date.now()): { start: number; end: number } {
  return { start: midnight(now, 1 - days), end: nextDay(now) };
}

/** Cuts a time into pieces that the service counts at once. */
export function queryWindows(start: number, end: number): { from: string; to: string }[] {
  const windows: { from: string; to: string }[] = [];
  for (let from = start; from < end; ) {
    const to = Math.min(end, midnight(from, MAX_WINDOW_DAYS));
    windows.push({ from: rfc3339Local(from), to: rfc3339Local(to) });
    from = to;
  }
  return windows;
}

/** Where the chart begins: on the day of the first usage, if that is known and later than the range. */
export function chartStart(start: number, firstAt: string | undefined): number {
  const first = Date.parse(firstAt ?? "");
  return first > start ? midnight(first) : start;
}
