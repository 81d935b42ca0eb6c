/**
 * Fixes the strings for syncing devices and folders, for conflicts, for handing a session over and
 * for migrating local items. Status and reason are separate lists here too: "paused" is a folder
 * status, and "user" or "conflict" says why.
 */
export const DevicePlatformValues = ["macos", "windows", "linux"] as const;
export const DeviceStatusValues = ["active", "revoked"] as const;
export const DeviceAuthStatusValues = ["active", "revoked", "unknown"] as const;
export const SyncFolderStatusValues = ["syncing", "paused", "error"] as const;
export const SyncChannelStateValues = ["connected", "disconnected"] as const;
export const SyncPauseReasonValues = ["user", "conflict"] as const;
export const FolderAuthOriginValues = ["local_run", "handoff", "attach_cloud", "settings"] as const;
export const ConflictChoiceValues = ["keep_local", "keep_cloud", "keep_both", "ai_merge"] as const;
export const ConflictStatusValues = ["open", "resolving", "resolved"] as const;
export const ConflictSideValues = ["local", "cloud"] as const;
export const HandoffStatusValues = [
  "waiting_turn",
  "flushing",
  "transferring",
  "resumed",
  "failed",
] as const;
/**
 * "cancelled" is a failure and not a status: `HandoffStatusValues` has "failed" as its one
 * unsuccessful end, and the cause has to be read from here.
 */
export const HandoffFailureValues = [
  "turn_timeout",
  "flush_timed_out",
  "open_conflicts",
  "stale_epoch",
  "export_failed",
  "import_failed",
  "entitlement_required",
  "cancelled",
  "control_device_offline",
] as const;
export const MigrationItemKindValues = [
  "skill",
  "mcp_server",
  "hook",
  "script",
  "plaintext_credential",
  "config",
] as const;
export const MigrationVerdictValues = [
  "ready",
  "needs_config",
  "cloud_unavailable",
  "risky",
] as const;
export const MCPEndpointKindValues = ["stdio", "remote", "localhost", "private_network"] as const;
export const SyncModeValues = ["auto", "manual"] as const;
/**
 * Adds "inherit" and "custom" to `SyncModeValues`. Neither is a mode, so an override has to be
 * resolved to "auto" or "manual" before it is used as one.
 */
export const SyncModeOverrideValues = ["auto", "manual", "inherit", "custom"] as const;
export const SyncSettingsScopeValues = ["user", "project", "session"] as const;
