/**
 * Fixes the strings for side chats: mode, state, turns, events and errors. A turn and its events
 * end in the same three words, "completed", "failed" and "stopped", but differ before that: a turn
 * is "streaming" while its events are "started", "delta" or "tool".
 */
export const SideChatModeValues = ["native_fork", "context"] as const;
export const SideChatStateValues = ["open", "closed", "expired"] as const;
export const SideChatTurnStateValues = [
  "queued",
  "streaming",
  "completed",
  "failed",
  "stopped",
] as const;
export const SideChatRoleValues = ["user", "assistant"] as const;
export const SideChatEventKindValues = [
  "started",
  "delta",
  "tool",
  "completed",
  "failed",
  "stopped",
] as const;
export const SideChatErrorCodeValues = [
  "auth_failed",
  "insufficient_balance",
  "subscription_inactive",
  "model_unavailable",
  "context_too_long",
  "rate_limited",
  "runner_unavailable",
  "timeout",
  "internal",
  "policy_violation",
] as const;
/**
 * Has no entry in common with `SideChatErrorCodeValues`, so codes and reasons can be told apart by
 * value.
 */
export const SideChatErrorReasonValues = [
  "side_chat_unsupported",
  "runtime_outdated",
  "capabilities_unavailable",
  "side_chat_limit",
  "side_chat_busy",
  "side_chat_expired",
] as const;
