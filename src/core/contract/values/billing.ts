export const PlanStatusValues = ["on_sale", "off_sale"] as const;
export const OrderKindValues = ["new", "renew", "auto_renew", "complimentary"] as const;
export const PriceModeValues = ["standard", "test", "intro"] as const;
export const OrderStatusValues = ["pending", "paid", "closed", "refunded"] as const;
export const GiftGrantStatusValues = [
  "pending",
  "granted",
  "revoked",
  "failed",
  "manual_review",
] as const;
export const GiftHoldReasonValues = [
  "window_limit",
  "gateway_rate_limited",
  "amount_over_cap",
] as const;
export const SubscriptionStatusValues = [
  "active",
  "past_due",
  "expired",
  "retained",
  "deleted",
] as const;
export const EntitlementReasonValues = [
  "no_subscription",
  "expired",
  "retained",
  "region_mismatch",
] as const;
export const TestCouponStatusValues = ["ok", "not_configured", "invalid", "unavailable"] as const;
export const PlusStateValues = [
  "none",
  "pending",
  "active",
  "past_due",
  "canceled_pending",
  "expired",
] as const;
export const BillingSubscriptionEventKindValues = [
  "activated",
  "renewed",
  "suspended",
  "resumed",
  "ended",
] as const;
export const BillingSubscriptionReasonValues = [
  "checkout",
  "renewal",
  "complimentary",
  "grace_expired",
  "refunded",
  "disputed",
  "payment_recovered",
  "canceled",
  "expired",
  "ops",
] as const;
export const PaymentKindValues = ["payment", "auto_renew_charge"] as const;
export const PaymentStatusValues = ["pending", "succeeded", "failed"] as const;
export const SubKeyStatusValues = [
  "active",
  "revoked",
  "disabled",
  "exhausted",
  "deleted",
] as const;
export const PaymentProviderValues = ["stripe", "none"] as const;
export const PaymentKeyModeValues = ["test", "live"] as const;
export const CheckoutStatusValues = ["open", "complete", "expired"] as const;
export const PaymentSubscriptionStatusValues = [
  "incomplete",
  "incomplete_expired",
  "trialing",
  "active",
  "past_due",
  "unpaid",
  "canceled",
  "paused",
] as const;
export const CancelReasonValues = ["grace_expired", "refunded", "ops"] as const;
export const PaymentEventResultValues = ["handled", "ignored", "failed"] as const;
export const InvoiceBillingReasonValues = [
  "subscription_create",
  "subscription_cycle",
  "subscription_update",
  "manual",
  "other",
] as const;
export const SubscriptionEndReasonValues = [
  "cancellation_requested",
  "payment_failed",
  "payment_disputed",
  "other",
] as const;
