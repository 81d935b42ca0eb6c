/**
 * Fixes the strings for harnesses and the runners that drive them: commands, their delivery and
 * results, error codes, packages and upgrades. `HarnessKind` is derived from its list, so the
 * array is the one place to add a kind. The other lists here are tuples without a named type next
 * to them.
 */
export const HarnessKindValues = [
  "claude_code",
  "codex",
  "pi",
  "opencode",
  "hermes",
  "deepseek_dsh",
] as const;
/**
 * The union of the entries above. It follows the array by itself, and a `switch` that is checked
 * for exhaustiveness fails to compile when a kind is added.
 */
export type HarnessKind = (typeof HarnessKindValues)[number];
/**
 * Ordered from lowest to highest, the opposite of `ModelTierValues`: "recommended" has index 2
 * here and 0 there.
 */
export const HarnessTierValues = ["experimental", "available", "recommended"] as const;
export const HarnessProtocolValues = ["native", "acp", "rpc"] as const;
export const ManifestStatusValues = ["published", "retired"] as const;
export const CandidateBlockedReasonValues = [
  "no_report",
  "required_failed",
  "version_mismatch",
  "runner_too_old",
  "already_published",
] as const;
export const ApprovalGranularityValues = ["per_tool", "per_command", "none"] as const;
export const InterruptLevelValues = ["turn", "run"] as const;
export const RunnerCommandKindValues = [
  "start",
  "resume",
  "send_input",
  "answer_approval",
  "stop",
  "flush",
  "export",
  "import",
  "install_harness",
  "collect_diagnostics",
  "upgrade_runner",
  "set_permission_mode",
  "side_chat",
  "side_chat_stop",
  "side_chat_close",
  "stop_subagent",
  "tailscale_sync",
  "tool_output_watch",
] as const;
/**
 * How far a command has come, as opposed to `CommandResultStatusValues`, which says how it turned
 * out. The words differ as well: "done" and "failed" here, "ok" and "error" there.
 */
export const CommandDeliveryStatusValues = ["pending", "delivered", "done", "failed"] as const;
export const CommandResultStatusValues = ["ok", "error", "timeout"] as const;
/**
 * "stale_epoch" and "import_failed" are also in `HandoffFailureValues` with the same spelling; the
 * other codes have no counterpart there.
 */
export const RunnerErrorCodeValues = [
  "resume_state_lost",
  "stale_epoch",
  "missing_config",
  "import_failed",
  "runner_upgrading",
] as const;
export const RestrictionProfileValues = ["none", "assistant_readonly"] as const;
/**
 * "read_only" has an underscore that "assistant_readonly" in `RestrictionProfileValues` lacks, so
 * only "none" is common to both lists.
 */
export const ToolPolicyValues = ["none", "read_only"] as const;
export const CompactResultValues = [
  "done",
  "skipped",
  "unsupported",
  "failed",
  "context_too_large",
] as const;
export const RunnerChannelValues = ["stable", "beta", "dev"] as const;
export const RunnerPackageKindValues = ["runner", "harness"] as const;
export const HarnessVersionSourceValues = ["baseline", "platform", "user"] as const;
export const HarnessSnapshotKindValues = ["pre_restart", "pre_upgrade"] as const;
export const UserHarnessStatusValues = [
  "installing",
  "ready",
  "failed",
  "removing",
  "superseded",
] as const;
export const RunnerUpgradeReasonValues = [
  "signature_invalid",
  "sha256_mismatch",
  "manifest_mismatch",
  "ami_too_old",
  "downgrade",
  "url_not_allowed",
  "package_invalid",
  "deps_mismatch",
  "adapter_incompatible",
  "sdk_pair_mismatch",
  "harness_upgrade_unsupported",
  "download_failed",
  "busy",
  "self_check_failed",
  "launcher_failed",
  "interrupted",
  "superseded",
  "manifest_non_ascii",
  "cp_unreachable_timeout",
  "disk_low",
] as const;
export const RunnerUpgradeStatusValues = [
  "upgraded",
  "deferred",
  "rolled_back",
  "rejected",
] as const;
export const RunnerBusyKindValues = ["turn", "approval", "command", "desktop", "outbox"] as const;
/**
 * Adds "unresponsive" to the two states of `PresenceStateValues`, so a test for "not online"
 * covers two cases here.
 */
export const RunnerPresenceStateValues = ["online", "unresponsive", "offline"] as const;
export const GuestCommandKindValues = [
  "exec_start",
  "exec_cancel",
  "inject_credentials",
  "revoke_credentials",
  "tunnel_connect",
  "workset_import",
  "workset_export",
  "workset_pack",
  "workset_upload",
  "subscription_login",
  "subscription_login_input",
  "subscription_login_cancel",
  "subscription_revoke",
] as const;
