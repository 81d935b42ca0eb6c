import { type Empty, type Entries, entry, type Open } from "./entry";
import type {
  ScheduleBusyPolicyValues,
  ScheduleNotifyEventValues,
  ScheduleScopeValues,
  ScheduleTaskStatusValues,
} from "./values/schedules";

/** A task that runs at set times. */
export type Schedule = {
  task_id: string;
  name?: string;
  /** "pending_confirm" for one that an agent has drafted and the user has yet to decide on. */
  status?: Open<typeof ScheduleTaskStatusValues>;
  enabled?: boolean;
  /** "session" for a timer, which sends its prompt to the session that it was set in. */
  scope?: Open<typeof ScheduleScopeValues>;
  project_id?: string;
  /** The session in which it was drafted or set. */
  source_session_id?: string;
  spec?: ScheduleSpec;
  /** Five fields. A task that runs once has `run_once_at` instead. */
  cron?: string;
  run_once_at?: string;
  timezone?: string;
  next_run_at?: string;
  expires_at?: string;
};

/** What a task does when its time has come. */
export type ScheduleSpec = {
  prompt?: string;
  on_busy?: Open<typeof ScheduleBusyPolicyValues>;
  notify_on?: readonly Open<typeof ScheduleNotifyEventValues>[];
};

export const scheduleCalls = {
  "schedule.ConfirmDraft": entry<{ params: Empty; reply: Empty }>(),
  "schedule.DiscardDraft": entry<{ params: Empty; reply: Empty }>(),
  "schedule.ListSchedules": entry<{
    params: { project_id?: string; limit?: number };
    reply: { items?: readonly Schedule[] };
  }>(),
} satisfies Entries;
