export const IdentityProviderValues = ["corvane", "dev", "ops_sso", "clerk"] as const;
export const UserStatusValues = ["active", "banned", "pending"] as const;
export const LoginMethodValues = ["google", "github", "email"] as const;
export const WebLoginErrorValues = [
  "access_denied",
  "invalid_state",
  "expired",
  "exchange_failed",
  "user_banned",
  "unavailable",
] as const;
export const EntitlementActionValues = [
  "open_env",
  "create_project",
  "start_session",
  "desktop",
  "preview",
  "share",
  "sync",
  "local_run",
] as const;
export const DataDeletionKindValues = ["workbench_data", "account"] as const;
export const WorkspaceTypeValues = ["personal", "team"] as const;
export const SidebarOrganizeValues = ["project", "flat"] as const;
export const SidebarSortValues = ["updated", "manual"] as const;
export const SidebarPrefsErrorReasonValues = ["too_many_ids", "invalid_id"] as const;
export const ConfigScopeValues = ["user", "workspace", "project"] as const;
export const MemoryScopeValues = ["project"] as const;
