/**
 * Fixes the strings that machine-related values of the contract may take. Each list is a tuple
 * marked `as const`, so a union type can be derived from it with `[number]` while the same array
 * stays usable at run time. Renaming an entry therefore changes both the type and the value that
 * gets compared.
 */
export const MachineKindValues = ["cloud_vm", "desktop", "server", "mobile", "appliance"] as const;
export const MachineCapabilityValues = [
  "runner",
  "exec",
  "mcp_provider",
  "sync",
  "desktop_stream",
  "fixed_egress",
  "interactive",
  "push_wakeable",
  "project_scan",
  "project_extra_dirs",
  "exec_dispatch",
] as const;
export const MachineStatusValues = ["online", "offline", "retained", "revoked"] as const;
export const MachineOwnerTypeValues = ["user", "team"] as const;
export const MachineAccessValues = ["private", "shared"] as const;
export const MachinePlatformValues = ["macos", "linux", "windows"] as const;
/**
 * Shares "auto" and "full" with `PermissionModeValues`, but has "default" where that list has
 * "ask", so the two types can't be assigned to each other without a mapping.
 */
export const PermissionCapValues = ["full", "auto", "default"] as const;
export const SecretAllowlistModeValues = ["all", "list"] as const;
export const ExecScopeValues = ["global", "project", "custom"] as const;
export const SensitivePathsModeValues = ["confirm", "deny", "allow"] as const;
export const MachineErrorReasonValues = [
  "machine_not_found",
  "machine_revoked",
  "machine_offline",
  "machine_capability_missing",
  "no_replica",
  "no_cloud_machine",
  "machine_not_revocable",
  "machine_settings_local_only",
  "pairing_token_invalid",
  "machine_credential_invalid",
  "location_fields_conflict",
  "runner_exec_unsupported",
  "team_not_available",
  "exec_disabled",
  "permission_cap_exceeded",
  "helper_outdated",
  "no_local_folder",
] as const;
export const McpBridgeEventResultValues = ["opened", "failed"] as const;
/**
 * Holds "running" too, so having a result doesn't by itself mean that the record has ended.
 */
export const ExecRecordResultValues = [
  "ok",
  "failed",
  "denied",
  "timeout",
  "interrupted",
  "cancelled",
  "running",
] as const;
export const ProjectScanStatusValues = ["pending", "completed", "failed", "expired"] as const;
export const ProjectScanErrorReasonValues = [
  "no_response",
  "scan_failed",
  "machine_offline",
  "unsupported",
] as const;
export const MachineFileOpValues = ["list", "read"] as const;
export const MachineFileErrorCodeValues = [
  "not_found",
  "too_large",
  "no_local_folder",
  "not_dir",
  "internal",
] as const;
/**
 * Overlaps with `MachineErrorReasonValues` in "machine_not_found", "machine_offline" and
 * "machine_revoked", but spells others its own way: "helper_too_old" here, "helper_outdated"
 * there. Match against the list that belongs to the error at hand.
 */
export const DispatchErrorReasonValues = [
  "machine_not_found",
  "ambiguous_machine",
  "machine_offline",
  "dispatch_disabled",
  "machine_revoked",
  "machine_busy",
  "unattended_readonly",
  "helper_too_old",
  "use_builtin_tools",
  "path_denied",
  "denied",
  "timeout",
  "interrupted",
] as const;
