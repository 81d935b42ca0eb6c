import type { Schedule } from "@/core/contract/schedule";
import type { Locale } from "@/i18n/locale";
import { parseTime } from "@/timeline/text/parseTime";

const LOOK = {
  month: "numeric",
  day: "numeric",
  hour: "2-digit",
  minute: "2-digit",
  hourCycle: "h23",
} as const;

/**
 * When a task runs next, by the clocks of its own time zone, as in the list of schedules. Without a
 * next run, its cron expression.
 */
export function nextRunText(
  { next_run_at, timezone, cron }: Pick<Schedule, "next_run_at" | "timezone" | "cron">,
  locale: Locale,
): string | undefined {
  const at = parseTime(next_run_at);
  if (at === undefined) return cron;
  try {
    return new Intl.DateTimeFormat(locale, { ...LOOK, timeZone: timezone }).format(at);
  } catch {
    // The device doesn't know the zone.
    return new Intl.DateTimeFormat(locale, LOOK).format(at);
  }
}
