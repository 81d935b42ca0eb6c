/**
 * Fixes the strings for scheduled tasks, their runs and the events of timers. "manual" says how a
 * task was created in one list and what started a run in another, so the two must not be read for
 * each other.
 */
export const ScheduleTaskKindValues = ["agent", "script"] as const;
export const ScheduleCreatedViaValues = ["agent", "manual"] as const;
export const ScheduleTaskStatusValues = ["active", "pending_confirm"] as const;
export const ScheduleScopeValues = ["project", "session"] as const;
export const ScheduleBusyPolicyValues = ["skip", "queue"] as const;
export const TimerEventActionValues = [
  "created",
  "updated",
  "renewed",
  "deleted",
  "skipped",
  "expiring",
  "expired",
  "cancelled",
  "failed",
] as const;
/**
 * A run that went well has the status "succeeded" but the event "completed", so the status can't
 * be used as the event; "failed" is the same in both.
 */
export const ScheduleNotifyEventValues = ["completed", "failed"] as const;
export const ScheduleSessionModeValues = ["new_each_run", "continue"] as const;
export const ScheduleRunStatusValues = [
  "queued",
  "running",
  "succeeded",
  "failed",
  "skipped",
  "cancelled",
] as const;
export const ScheduleTriggerValues = ["cron", "manual"] as const;
