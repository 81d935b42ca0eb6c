import { type Entries, entry, type Open } from "./entry";
import type { PlanStatusValues, PlusStateValues } from "./values/billing";

/** How the user's paid plan stands. */
export type PlusPlan = {
  state?: Open<typeof PlusStateValues>;
  /** Whether the plan can be used now; it decides about a state that this client doesn't know. */
  runnable?: boolean;
  plan_name?: string;
  current_period_end?: string;
};

/** How the plan is paid for. */
export type PlusSubscription = {
  /** "app_store", "google_play", "complimentary" for a gift, or a way to pay on the computer. */
  payment_channel?: string;
  expires_at?: string;
  current_period_end?: string;
  cancel_at_period_end?: boolean;
  auto_renew?: boolean;
  /** Why the cloud computer couldn't be set up, in words for the user. */
  provision_failed_reason?: string;
};

/** A plan as it is sold, with the size of its cloud computer. */
export type Plan = {
  plan_id: string;
  name?: string;
  status?: Open<typeof PlanStatusValues>;
  os_family?: string;
  os_image_label?: string;
  size_tier?: string;
  price_cents?: number;
  vcpu?: number;
  memory_gib?: number;
  disk_gib?: number;
  traffic_gb_per_month?: number;
  spec_summary?: string;
  /** It pays for models too. */
  included_model_plan?: boolean;
  geo_selectable?: boolean;
};

export type SubscriptionDetail = {
  plus?: PlusPlan;
  subscription?: PlusSubscription;
  plan?: Plan;
  /** Where the cloud computer stands, as the user reads it, and its own public address. */
  region_display?: string;
  egress_ip?: string;
};

/** Whether the plan ends with the period that is paid for, as a gift does, instead of being renewed. */
export const endsWithPeriod = ({ plus, subscription }: SubscriptionDetail): boolean =>
  plus?.state === "canceled_pending" ||
  subscription?.payment_channel === "complimentary" ||
  subscription?.cancel_at_period_end === true ||
  subscription?.auto_renew === false;

export const billingCalls = {
  "billing.GetSubscription": entry<{
    params: { workspace_id?: string };
    reply: SubscriptionDetail;
  }>(),
  "billing.ListPlans": entry<{
    params: { include_off_sale?: boolean };
    reply: { plans?: readonly Plan[] };
  }>(),
} satisfies Entries;
