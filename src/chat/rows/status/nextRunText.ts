import { otherZone } from "@/common/format/times";
import type { Schedule } from "@/core/contract/schedule";
import { nextRunOf } from "@/data/schedules/scheduleState";
import type { Locale } from "@/i18n/locale";
import { parseTime } from "@/timeline/text/parseTime";

const LOOK = {
  month: "numeric",
  day: "numeric",
  hour: "2-digit",
  minute: "2-digit",
  hourCycle: "h23",
} as const;

/** When a task is meant to run: the time of its only run, else its cron expression. */
export const planText = (task: Schedule, locale: Locale): string | undefined =>
  momentText(task.run_once_at, task, locale) ?? task.cron;

/** When a task runs next, or else when it is meant to. */
export const nextRunText = (task: Schedule, locale: Locale): string | undefined =>
  momentText(nextRunOf(task), task, locale) ?? planText(task, locale);

/** By the clocks of the task's own zone, which is named if those here differ, as in the list of schedules. */
function momentText(
  time: string | undefined,
  { timezone }: Schedule,
  locale: Locale,
): string | undefined {
  const at = parseTime(time);
  if (at === undefined) return undefined;
  try {
    const moment = new Intl.DateTimeFormat(locale, { ...LOOK, timeZone: timezone }).format(at);
    return [moment, otherZone(at, timezone)].filter(Boolean).join(" ");
  } catch {
    // The device doesn't know the zone.
    return new Intl.DateTimeFormat(locale, LOOK).format(at);
  }
}
