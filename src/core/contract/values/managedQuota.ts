/**
 * Fixes the strings for managed quotas: the provider, the models of groups and plans, and the
 * states of quota, account and subscription. The lists are independent tuples, and some of them
 * share words.
 */
export const QuotaPlatformProviderValues = ["sub2api"] as const;
export const QuotaGroupModelsStateValues = [
  "ok",
  "allowlist_disabled",
  "permission_missing",
  "unavailable",
] as const;
export const QuotaPlanModelFlagValues = [
  "not_in_catalog",
  "pending",
  "retired",
  "no_compatible_harness",
] as const;
export const QuotaPlanGroupAutoSyncResultValues = [
  "applied",
  "unchanged",
  "skipped_unreadable",
  "skipped_large_removal",
] as const;
/**
 * Takes "provisioning" and "error" from the same words as `QuotaAccountStateValues`, and "active"
 * and "suspended" as in `QuotaSubStateValues`; "exhausted" and "no_plan" are in neither.
 */
export const ManagedQuotaStatusValues = [
  "provisioning",
  "active",
  "exhausted",
  "no_plan",
  "suspended",
  "error",
] as const;
export const QuotaWindowKindValues = ["daily", "weekly", "monthly"] as const;
export const ManagedQuotaStateValues = ["unavailable", "ok", "limited"] as const;
export const QuotaAccountStateValues = ["provisioning", "ready", "error"] as const;
export const QuotaSubStateValues = ["none", "active", "suspended", "revoked"] as const;
