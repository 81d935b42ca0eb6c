import { type Empty, type Entries, entry, type Open, once, repeatable, urgent } from "./entry";
import type {
  ScheduleBusyPolicyValues,
  ScheduleCreatedViaValues,
  ScheduleNotifyEventValues,
  ScheduleScopeValues,
  ScheduleTaskKindValues,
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
  /** None for a timer. */
  project_id?: string;
  kind?: Open<typeof ScheduleTaskKindValues>;
  created_via?: Open<typeof ScheduleCreatedViaValues>;
  /** The session in which it was drafted or set. */
  source_session_id?: string;
  spec?: ScheduleSpec;
  /** Five fields. A task that runs once has `run_once_at` instead. */
  cron?: string;
  run_once_at?: string;
  /** The zone that the cron's hours belong to. */
  timezone?: string;
  next_run_at?: string;
  /** Failed runs in a row; the service pauses a task that fails too often. */
  consecutive_failures?: number;
  expires_at?: string;
};

/** What a task does when its time has come. */
export type ScheduleSpec = {
  prompt?: string;
  on_busy?: Open<typeof ScheduleBusyPolicyValues>;
  notify_on?: readonly Open<typeof ScheduleNotifyEventValues>[];
};

export const scheduleCalls = {
  "schedule.ConfirmDraft": repeatable<{ params: Empty; reply: Empty }>(),
  "schedule.DeleteSchedule": repeatable<{ params: Empty; reply: Empty }>(),
  "schedule.DiscardDraft": repeatable<{ params: Empty; reply: Empty }>(),
  "schedule.ListSchedules": urgent(
    entry<{
      params: { project_id?: string; scope?: Schedule["scope"]; limit?: number };
      reply: { items?: readonly Schedule[] };
    }>(),
  ),
  "schedule.Toggle": once<{ params: { enabled: boolean }; reply: Schedule }>("task_id"),
  "schedule.UpsertSchedule": repeatable<{
    params: Pick<Schedule, "scope" | "project_id" | "source_session_id" | "enabled"> &
      Pick<Schedule, "cron" | "run_once_at"> & {
        /** Absent for a new one. */
        task_id?: string;
        name: string;
        kind: NonNullable<Schedule["kind"]>;
        timezone: string;
        spec: ScheduleSpec;
      };
    reply: Empty;
  }>(),
} satisfies Entries;
