import { mara } from "../accounts/people";
import { isoTime } from "../clock";
import type { LocalService } from "../localService";
import { swapReminder } from "../sessions/stories/seedSwap";

export function seedBusySchedules({ schedules, clock }: LocalService): void {
  schedules.of(mara.user_id).add(
    { task_id: "sch_tides", name: "Fetch tomorrow’s tides", enabled: true, cron: "0 5 * * *" },
    { task_id: "sch_links", name: "Look for dead links", enabled: true, cron: "0 9 * * 1-5" },
    { task_id: "sch_frost", name: "Warn of frost", enabled: false, cron: "0 18 * * *" },
    {
      ...swapReminder,
      source_session_id: "ses_swap",
      status: "pending_confirm",
      enabled: false,
      next_run_at: isoTime(nextMondayAtNine(clock.wall())),
    },
  );
}

function nextMondayAtNine(now: number): number {
  const day = new Date(now);
  day.setHours(9, 0, 0, 0);
  while (day.getDay() !== 1 || day.getTime() <= now) day.setDate(day.getDate() + 1);
  return day.getTime();
}
