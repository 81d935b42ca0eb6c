import { endsWithPeriod, type SubscriptionDetail } from "@/core/contract/billing";
import type { ManagedQuota } from "@/core/contract/modelquota";
import { isUsedUp, plusStateOf } from "@/data/plan/plusSource";
import type { Skin } from "@/design/theme/families";
import { textKey } from "@/i18n/textKey";

/** The user's paid plan as the settings show it. */
export type PlusView = {
  /**
   * "provisioning" while the cloud computer is being set up, and "failed" once that couldn't be done. A
   * plan that runs is "active" when it was bought in a phone's store, and "desktop" when it was bought
   * elsewhere or given.
   */
  state: "none" | "provisioning" | "failed" | "active" | "desktop";
  /** "out" once the plan's models are used up. */
  quota: "ok" | "out";
  quotaResetsAt?: string;
  region?: string;
  egressIp?: string;
  renewsAt?: string;
  /** The last payment failed. */
  pastDue: boolean;
  cancelPending: boolean;
  planName: string;
  endsAtPeriodEnd?: boolean;
  complimentary?: boolean;
};

/** How long after a load the plan is read again while its cloud computer is being set up. */
export const PLUS_POLL_MS = 4000;

/** The service's two replies in one record. */
export function plusView(
  detail: SubscriptionDetail,
  managedQuota: ManagedQuota | undefined,
): PlusView {
  const { plus, subscription, region_display, egress_ip } = detail;
  const state = plusStateOf(plus) ?? "none";
  const cancelPending = state === "canceled_pending";
  const common = {
    pastDue: state === "past_due",
    cancelPending,
    planName: plus?.plan_name || "Plus",
  };
  if (state === "none" || state === "expired") return { state: "none", quota: "ok", ...common };

  const channel = subscription?.payment_channel;
  const settingUp = state === "pending";
  const setup = subscription?.provision_failed_reason ? "failed" : "provisioning";
  const { quota, resetsAt } = settingUp ? { quota: "ok" as const } : quotaOf(managedQuota);
  return {
    state: settingUp ? setup : boughtInStore(channel) ? "active" : "desktop",
    quota,
    ...(resetsAt ? { quotaResetsAt: resetsAt } : {}),
    ...(region_display ? { region: region_display } : {}),
    ...(egress_ip ? { egressIp: egress_ip } : {}),
    ...(plus?.current_period_end ? { renewsAt: plus.current_period_end } : {}),
    ...common,
    endsAtPeriodEnd: endsWithPeriod(detail),
    complimentary: channel === "complimentary",
  };
}

/** For `t`. */
export const SETUP_FAILED = textKey("Couldn’t set up your cloud computer");

/** For `t`, what there is instead of a cloud computer, by the state of the plan or of the computer's record. */
export function setupText(state: string | undefined): string | undefined {
  if (state === "failed") return SETUP_FAILED;
  return state === "provisioning" ? textKey("Setting up") : undefined;
}

/** What is left of the plan's models. Where the service manages none, nothing can be used up. */
export function quotaOf(quota: ManagedQuota | undefined): {
  quota: PlusView["quota"];
  resetsAt?: string;
} {
  const usedUp = quota?.enabled === true && isUsedUp(quota);
  return usedUp ? { quota: "out", resetsAt: quota.resets_at } : { quota: "ok" };
}

export const boughtInStore = (channel: string | undefined) =>
  channel === "app_store" || channel === "google_play";

/**
 * After how long a screen reads the plan again; nothing where it needn't. A setup that failed waits
 * for the user.
 */
export const plusPollDelay = (view: PlusView | undefined, focused: boolean): number | undefined =>
  focused && view?.state === "provisioning" ? PLUS_POLL_MS : undefined;

export const plusOn = ({ state }: PlusView) => state !== "none";

/** The cloud computer is there too. */
export const plusReady = ({ state }: PlusView) => state === "active" || state === "desktop";

/** Whether the plan goes on after the period that is paid for. */
export const periodEndKind = ({ cancelPending, endsAtPeriodEnd }: PlusView): "ends" | "renews" =>
  cancelPending || endsAtPeriodEnd ? "ends" : "renews";

const APP_STORE = "App Store";
const GOOGLE_PLAY = "Google Play";

/** Where the plan is paid, for `t`. Without the payment channel it is the store of the app's skin. */
export function billedThrough(view: PlusView, skin: Skin, channel?: string): string {
  if (view.complimentary) return textKey("Complimentary");
  if (channel === "app_store") return APP_STORE;
  if (channel === "google_play") return GOOGLE_PLAY;
  if (channel || view.state === "desktop") return textKey("{brand} (desktop / web)");
  return skin === "android" ? GOOGLE_PLAY : APP_STORE;
}

/** For `t`. */
export const quotaLabel = ({ quota }: PlusView) =>
  quota === "out" ? textKey("Used up") : textKey("Plenty left");
