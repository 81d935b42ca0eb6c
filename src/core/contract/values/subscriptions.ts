/**
 * Fixes the strings for subscriptions: providers, credentials, the steps of a login and the rate
 * windows. Accounts and logins fail in separate lists, so "login_in_progress" is an account error
 * and not a login status.
 */
export const SubscriptionProviderValues = [
  "chatgpt",
  "claude",
  "opencode",
  "copilot",
  "glm",
] as const;
export const SubscriptionAuthKindValues = ["oauth", "api_key"] as const;
export const SubscriptionRegionValues = ["cn", "intl"] as const;
export const SubscriptionChoiceUnavailableCauseValues = [
  "harness_unsupported",
  "plan_not_covered",
  "no_models",
] as const;
export const SubscriptionCredentialStateValues = ["active", "needs_reauth"] as const;
/**
 * Adds "absent" to the two states of `SubscriptionCredentialStateValues`, so this value must be
 * ruled out before a local state is used as a credential state.
 */
export const SubscriptionLocalStateValues = ["active", "needs_reauth", "absent"] as const;
export const SubscriptionAccountErrorReasonValues = [
  "name_invalid",
  "name_taken",
  "login_in_progress",
  "account_limit",
  "runtime_outdated",
  "use_key_connect",
  "key_invalid",
  "not_key_subscription",
] as const;
export const SubscriptionLoginStatusValues = [
  "starting",
  "awaiting_user",
  "awaiting_code",
  "exchanging",
  "succeeded",
  "failed",
  "expired",
  "cancelled",
] as const;
export const SubscriptionLoginMethodValues = ["browser", "device_code"] as const;
export const SubscriptionLoginOriginValues = ["platform", "manual"] as const;
export const SubscriptionRateWindowKindValues = [
  "five_hour",
  "seven_day",
  "seven_day_opus",
  "seven_day_sonnet",
] as const;
/**
 * "allowed_warning" still counts as allowed by its name, so a comparison with "allowed" alone
 * would leave it out.
 */
export const SubscriptionRateWindowStatusValues = [
  "allowed",
  "allowed_warning",
  "rejected",
] as const;
