/**
 * Fixes the strings for usage figures and for reports on content. "session" is a source, a key to
 * group by and a target of reports, so its meaning depends on the field.
 */
export const UsageSourceValues = [
  "session",
  "assistant",
  "schedule",
  "system_title",
  "system_repair",
  "compact",
  "side_chat",
] as const;
export const UsageGroupByValues = [
  "day",
  "model",
  "source",
  "project",
  "harness",
  "session",
  "credential_source",
] as const;
export const UsageCredentialClassValues = ["platform", "byok", "subscription"] as const;
export const ReportTargetTypeValues = ["session", "message"] as const;
export const ReportReasonValues = ["inappropriate", "harmful", "illegal", "other"] as const;
export const ReportStatusValues = ["open", "resolved", "dismissed"] as const;
