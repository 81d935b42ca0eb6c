/**
 * Fixes the strings that describe models, where they and their credentials come from, and how a
 * credential or preference was applied. The tiers run from "recommended" down to "experimental",
 * the reverse of `HarnessTierValues`, so an index in one list must not be used as a rank in the
 * other.
 */
export const ModelTierValues = ["recommended", "available", "experimental"] as const;
export const ModelStatusValues = ["pending", "available", "retired"] as const;
export const ModelProtocolValues = ["anthropic_messages", "responses", "chat"] as const;
export const ModelVendorValues = [
  "anthropic",
  "openai",
  "google",
  "deepseek",
  "moonshot",
  "qwen",
  "zhipu",
  "xai",
  "meta",
  "mistral",
  "minimax",
  "corvane",
  "other",
] as const;
export const ModelChoiceUnavailableCauseValues = [
  "gateway_responses_unsupported",
  "plan_required",
] as const;
export const ModelSyncSourceValues = ["manual", "corvane"] as const;
export const ModelSourceValues = ["corvane", "byok", "subscription"] as const;
export const CredentialSourceValues = [
  "gateway_issued",
  "user_api_key",
  "user_subscription",
  "caller_scoped_token",
  "user_secret",
  "managed_quota_key",
  "payment_secret",
] as const;
/**
 * Has the same three words as `UsageCredentialClassValues` in reverse order. `ModelSourceValues`
 * has no "platform", so a model source needs a mapping before it fits here.
 */
export const FallbackGroupValues = ["subscription", "byok", "platform"] as const;
export const ByokManagedByValues = ["system"] as const;
export const ManagedByokAvailabilityValues = ["included", "requires_plus"] as const;
export const ModelPrefsApplyValues = ["none", "next_turn", "now"] as const;
export const EnsureCredentialStateValues = [
  "injected",
  "resolve_failed",
  "source_not_allowed",
  "channel_not_ready",
  "inject_failed",
  "timeout",
] as const;
