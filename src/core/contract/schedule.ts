import { type Empty, type Entries, entry, type Open } from "./entry";
import type { ScheduleTaskStatusValues } from "./values/schedules";

/** A task that runs at set times. */
export type Schedule = {
  task_id: string;
  name?: string;
  /** "pending_confirm" for one that an agent has drafted and the user has yet to decide on. */
  status?: Open<typeof ScheduleTaskStatusValues>;
  enabled?: boolean;
  project_id?: string;
  /** The session in which it was drafted. */
  session_id?: string;
  /** Five fields. */
  cron?: string;
  timezone?: string;
  next_run_at?: string;
};

export const scheduleCalls = {
  "schedule.ConfirmDraft": entry<{ params: Empty; reply: Empty }>(),
  "schedule.DiscardDraft": entry<{ params: Empty; reply: Empty }>(),
  "schedule.ListSchedules": entry<{
    params: { project_id?: string; limit?: number };
    reply: { items?: readonly Schedule[] };
  }>(),
} satisfies Entries;
