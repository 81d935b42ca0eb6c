export const EventTypeValues = [
  "message",
  "tool",
  "approval",
  "status",
  "error",
  "thinking",
  "plan",
  "step",
] as const;
export const AgentStatusValues = [
  "harness_ready",
  "turn_started",
  "turn_completed",
  "turn_stopped",
  "run_interrupted",
  "run_failed",
  "flushed",
  "approval_resolved",
  "desktop_control_ended",
  "schedule_draft",
  "schedule_updated",
  "permission_mode_changed",
  "model_switched",
  "messages_superseded",
  "queue_changed",
  "local_exec_reconnected",
  "subagents_settled",
  "timer_event",
  "plan_gate",
  "session_regrouped",
  "base_branch",
  "schedule_deleted",
  "egress_guard",
  "environment_waiting",
  "quota_restored",
  "harness_version_stale",
  "harness_restarted",
] as const;
export const MessageRoleValues = ["user", "assistant", "system"] as const;
export const MessageDeliveryValues = ["queue", "steer"] as const;
/** How a message reaches an agent that is at work; one to an idle agent names none. */
export type Delivery = (typeof MessageDeliveryValues)[number];
export const MessageDeliveryStateValues = ["delivered", "awaiting_plan"] as const;
export const MessageGateKindValues = ["plan_required"] as const;
export const PlanGateStateValues = ["open", "cleared", "canceled"] as const;
export const PlanGateCancelReasonValues = ["withdrawn", "expired"] as const;
export const QueueStateValues = ["active", "paused"] as const;
export const QueueErrorReasonValues = [
  "queue_changed",
  "steer_unsupported",
  "not_steerable",
] as const;
export const UploadAttachmentKindValues = ["image", "attached_file"] as const;
export const AttachmentDispositionValues = ["attachment", "inline"] as const;
export const TurnTriggerValues = ["user", "subagents", "timer"] as const;
export const TurnSourceKindValues = ["web", "file", "doc"] as const;
export const ToolPhaseValues = ["started", "output", "finished", "failed"] as const;
export const StepStatusValues = ["running", "completed", "failed"] as const;
export const StepTitleSourceValues = [
  "reasoning_summary",
  "plan_item",
  "assistant_text",
  "tool_summary",
] as const;
export const PlanItemStatusValues = [
  "pending",
  "in_progress",
  "completed",
  "failed",
  "skipped",
] as const;
export const SubagentStateValues = [
  "running",
  "completed",
  "failed",
  "stopped",
  "queued",
  "waiting",
] as const;
export const TimerMessageOutcomeValues = [
  "sent",
  "queued",
  "skipped_busy",
  "skipped_offline",
  "skipped_paused",
  "skipped_env",
  "gone",
] as const;
export const TimerMessageExpireModeValues = ["never", "stalled", "always"] as const;
export const TimerMessageSettleStateValues = [
  "sent",
  "queued",
  "expired",
  "withdrawn",
  "gone",
] as const;
export const EnvironmentWaitStateValues = ["waiting", "recovered"] as const;
export const EgressGuardKindValues = ["blocked", "not_applied"] as const;
export const EgressGuardLabelValues = [
  "metadata",
  "private",
  "cgnat",
  "link_local",
  "platform",
  "other",
] as const;
export const BaseBranchSkipReasonValues = [
  "other_tasks_running",
  "unpushed_commits",
  "dirty_worktree",
  "branch_not_found",
  "fetch_failed",
  "checkout_failed",
  "not_git_repo",
] as const;
