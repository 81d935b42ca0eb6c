export const AssistantTopicValues = ["config", "diagnose"] as const;
export const AssistantActionKindValues = [
  "open_page",
  "apply_config",
  "handoff_repair",
  "contact_support",
] as const;
export const AssistantUnavailableReasonValues = [
  "no_subscription",
  "env_not_running",
  "no_credential",
  "quota_exhausted",
  "runtime_outdated",
] as const;
export const AssistantModelUnavailableCauseValues = ["no_models"] as const;
export const SystemProjectPurposeValues = ["assistant", "default"] as const;
export const SystemTaskPurposeValues = [
  "assistant",
  "system_repair",
  "session_title",
  "env_recommend",
] as const;
export const SystemTaskModelSourceValues = [
  "user_override",
  "subscription",
  "byok",
  "system_default",
] as const;
