/**
 * Fixes the strings for sessions, their runs and turns, and the reasons why these stop, pause or
 * get interrupted. State and reason are separate lists, so the types don't tie a reason to its
 * state. `PermissionMode` and `ReasoningEffort` are derived from their arrays and change with
 * them.
 */
export const SessionStateValues = [
  "queued",
  "starting",
  "running",
  "waiting",
  "idle",
  "suspended",
  "paused",
  "remote",
  "archived",
  "deleted",
] as const;
/**
 * Shares "planned_offline", "lost" and "start_failed" with `InterruptReasonValues`. "expired_stop"
 * is found only here, and "retained" and "runner_upgrade" only there.
 */
export const SuspendReasonValues = [
  "planned_offline",
  "lost",
  "expired_stop",
  "start_failed",
] as const;
export const PauseReasonValues = [
  "quota_exhausted",
  "subkey_invalid",
  "subscription_inactive",
  "approval_timeout",
  "account_banned",
  "config_required",
  "helper_offline",
  "subscription_account_removed",
] as const;
export const PermissionModeValues = ["ask", "auto", "full"] as const;
export type PermissionMode = (typeof PermissionModeValues)[number];
/**
 * Ordered from least to most effort, so positions can be compared: "high" is at 3 and "xhigh" at
 * 4. A new level has to be put in its place, not at the end.
 */
export const ReasoningEffortValues = [
  "minimal",
  "low",
  "medium",
  "high",
  "xhigh",
  "max",
  "ultra",
] as const;
export type ReasoningEffort = (typeof ReasoningEffortValues)[number];
/**
 * Says "local_device" where `ControlSideValues` says "local", so comparing the two directly
 * matches only for "cloud".
 */
export const ToolExecSiteValues = ["cloud", "local_device"] as const;
export const ControlSideValues = ["cloud", "local"] as const;
export const SessionSurfaceValues = ["main", "assistant"] as const;
export const SessionOriginValues = ["manual", "schedule", "assistant"] as const;
export const SessionSourceKindValues = ["upload", "web", "doc"] as const;
export const SessionKindValues = ["user", "system_repair"] as const;
export const TitleSourceValues = ["auto", "user"] as const;
/**
 * "no_xhigh" refers to the "xhigh" entry of `ReasoningEffortValues`, and is separate from
 * "model_efforts_unknown", where the efforts themselves aren't known.
 */
export const RadazevidUnavailableCauseValues = [
  "not_claude_code",
  "capability_missing",
  "source_not_eligible",
  "model_not_selected",
  "model_efforts_unknown",
  "no_xhigh",
] as const;
export const RunStatusValues = [
  "running",
  "completed",
  "stopped",
  "interrupted",
  "failed",
] as const;
/**
 * The run statuses without "running": an outcome exists only for a turn that is over. A status has
 * to be narrowed before it can be used as an outcome.
 */
export const TurnOutcomeValues = ["completed", "stopped", "interrupted", "failed"] as const;
export const InterruptReasonValues = [
  "planned_offline",
  "lost",
  "retained",
  "start_failed",
  "runner_upgrade",
] as const;
export const StopReasonValues = [
  "user_stopped",
  "shutdown",
  "other",
  "runner_upgrade",
  "steered",
  "helper_offline",
] as const;
export const StopScopeValues = ["turn", "run"] as const;
export const StopSubagentErrorReasonValues = [
  "not_running",
  "unsupported",
  "control_remote",
] as const;
export const SessionRegroupKindValues = [
  "regrouped",
  "returned",
  "to_recent",
  "moved_run",
] as const;
export const SwitchModelScopeValues = ["session", "account"] as const;
export const ModelSwitchReasonValues = ["user", "auto_fallback", "auto_fallback_restore"] as const;
export const WriteSourceValues = ["tool", "inferred"] as const;
/**
 * These are verbs and not the states they lead to: "archive" and "delete" go with the states
 * "archived" and "deleted", while "pin" and "unpin" have no state in `SessionStateValues`.
 */
export const SessionActionValues = [
  "archive",
  "restore",
  "delete",
  "fork",
  "pin",
  "unpin",
] as const;
export const HarnessRestartTriggerValues = ["agent", "version_switch"] as const;
export const RestartHarnessStateValues = ["restarting", "scheduled", "not_running"] as const;
export const SessionPeerToolPhaseValues = ["started", "finished", "failed"] as const;
export const GitHubNoRepoAccessCauseValues = [
  "repo_not_found",
  "app_not_installed",
  "repo_not_selected",
  "permissions_pending",
  "sso_required",
  "user_no_access",
] as const;
export const GitHubTokenErrorReasonValues = [
  "github_no_repo_access",
  "github_not_connected",
  "needs_reauth",
  "not_current_run",
] as const;
