import { mara } from "../accounts/people";
import { isoTime, MINUTE } from "../clock";
import type { LocalService } from "../localService";
import { swapReminder } from "../sessions/stories/seedSwap";

const HERE = Intl.DateTimeFormat().resolvedOptions().timeZone;

export function seedBusySchedules({ schedules, clock }: LocalService): void {
  const now = clock.wall();
  const soon = new Date(now + 2 * MINUTE);
  const add = (task_id: string, name: string, prompt: string, fields: object) => ({
    task_id,
    name,
    spec: { prompt, notify_on: ["failed"] },
    kind: "agent",
    scope: "project",
    status: "active",
    created_via: "manual",
    enabled: true,
    timezone: HERE,
    ...fields,
  });
  schedules.of(mara.user_id).put(
    add("sch_tides", "Fetch tomorrow’s tides", "Fetch tomorrow’s tides and draw the clock anew.", {
      project_id: "prj_tides",
      cron: "0 5 * * *",
    }),
    add("sch_links", "Look for dead links", "Check the links of the seed pages.", {
      project_id: "prj_seeds",
      cron: "0 9 * * 1-5",
    }),
    add("sch_frost", "Warn of frost", "Look at tonight’s forecast and warn me of frost.", {
      project_id: "prj_garden",
      cron: "0 18 * * *",
      enabled: false,
    }),
    add("sch_feeders", "Count the birds at the feeders", "Count the birds on the last pictures.", {
      project_id: "prj_garden",
      cron: "*/30 * * * *",
      spec: { prompt: "Count the birds on the last pictures.", notify_on: ["completed", "failed"] },
    }),
    add("sch_letter", "Gather news for the newsletter", "Gather what is new for the next letter.", {
      project_id: "prj_newsletter",
      cron: "30 22 * * 0",
      timezone: "UTC",
      created_via: "agent",
      source_session_id: "ses_newsletter",
    }),
    add("sch_once", "Put the fair’s pictures online", "Put the pictures of the fair online.", {
      project_id: "prj_books",
      run_once_at: isoTime(now + 3 * 24 * 60 * MINUTE),
    }),
    add("sch_timer", "See whether the printer has answered", "Has the printer answered?", {
      scope: "session",
      source_session_id: "ses_choir",
      cron: "15 * * * *",
      created_via: "agent",
    }),
    add("sch_weather", "Copy the weather log", "Copy the weather log to the archive.", {
      project_id: "prj_weather",
      cron: "10 3 * * *",
      enabled: false,
      consecutive_failures: 3,
    }),
    add("sch_minutes", "Remind me of the house council", "Remind me of the next meeting.", {
      project_id: "prj_minutes",
      cron: "0 17 * * 2",
      created_via: "agent",
      source_session_id: "ses_gone",
    }),
    add("sch_recipes", "每天推荐一道菜", "从菜谱里挑一道适合今天天气的菜。", {
      project_id: "prj_cookbook",
      cron: "30 11 * * *",
    }),
    // Due while somebody who has just started the service still looks around.
    add("sch_soon", "Water the seedlings’ page", "Tell me what to water today.", {
      project_id: "prj_seeds",
      cron: `${soon.getMinutes()} ${soon.getHours()} * * *`,
    }),
    {
      ...swapReminder,
      source_session_id: "ses_swap",
      status: "pending_confirm",
      enabled: false,
      created_via: "agent",
      kind: "agent",
      scope: "project",
      spec: { prompt: "Count the sign-ups for the seed swap.", notify_on: ["completed"] },
    },
  );
}
