/**
 * Fixes the strings for notifications, the channels they go through and the push messages for
 * devices. Lists with one entry give a type of one literal, which widens as soon as a second entry
 * is added.
 */
export const NotificationKindValues = [
  "approval",
  "question",
  "session_completed",
  "session_failed",
  "session_interrupted",
  "repair_result",
  "expiring",
  "retention_expiring",
  "environment_ready",
  "subscription",
  "usage_threshold",
  "schedule_failed",
  "env_missing",
  "schedule_completed",
  "secret_leak",
  "ops_todo",
  "sync_conflict",
  "handoff_failed",
  "desktop_traffic",
  "schedule_paused",
  "takeover_required",
  "alert",
] as const;
export const NotificationRecipientRoleValues = ["platform_ops"] as const;
export const NotificationChannelValues = ["web", "mobile_todo"] as const;
export const PushPlatformValues = ["ios"] as const;
export const ApnsEnvironmentValues = ["sandbox", "production"] as const;
/**
 * None of these is also a notification kind: "task_completed" is not "session_completed", so a
 * kind has to be mapped to a category.
 */
export const PushCategoryValues = ["needs_attention", "task_completed", "task_failed"] as const;
