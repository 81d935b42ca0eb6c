import type { PlusPlan } from "@/core/contract/billing";
import type { ManagedQuota } from "@/core/contract/modelquota";
import type { Session } from "@/core/contract/session";
import { PlusStateValues } from "@/core/contract/values/billing";
import { textKey } from "@/i18n/textKey";
import { oneOf } from "@/services/remembered/storedRecord";

type PlusState = (typeof PlusStateValues)[number];

/**
 * How the plan stands; nothing while that isn't known. A state that this client doesn't know counts as active
 * if the plan can run, else as none.
 */
export function plusStateOf(plus: PlusPlan | undefined): PlusState | undefined {
  if (typeof plus?.state !== "string") return undefined;
  return oneOf(PlusStateValues, plus.state) ?? (plus.runnable === true ? "active" : "none");
}

/** The user's plan as the screens tell it apart. */
export type PlusUi = "none" | "provisioning" | "active";

const PLUS_UI: Readonly<Record<PlusState, PlusUi>> = {
  none: "none",
  expired: "none",
  pending: "provisioning",
  active: "active",
  past_due: "active",
  canceled_pending: "active",
};

/** Nothing while it isn't known. */
export function plusUiOf(plus: PlusPlan | undefined): PlusUi | undefined {
  const state = plusStateOf(plus);
  return state && PLUS_UI[state];
}

/** The user has the plan, or will have it in a moment. An unknown plan counts as none. */
export const hasPlus = (ui: PlusUi | undefined): boolean => ui !== undefined && ui !== "none";

export const plusOnOf = (plus: PlusPlan | undefined): boolean => hasPlus(plusUiOf(plus));

/** The plan is no source of models for somebody who doesn't have it. */
export const plusSourceHidden = (plus: PlusPlan | undefined) => !plusOnOf(plus);

export function isPlusProvisioning(
  plus: PlusPlan | undefined,
  quota: ManagedQuota | undefined,
): boolean {
  return plus?.state === "pending" || quota?.status === "provisioning";
}

export const isUsedUp = (quota: ManagedQuota | undefined) =>
  quota?.state === "limited" || quota?.status === "exhausted";

/** The session runs on the plan's models, and the plan has nothing left for them. */
export function plusQuotaOut(
  session: Session | undefined,
  quota: ManagedQuota | undefined,
): boolean {
  return session?.credential_source === "managed_quota_key" && isUsedUp(quota);
}

const UNAVAILABLE: readonly unknown[] = ["suspended", "error", "no_plan"];

/** How the plan stands as a source of models; nothing for somebody who doesn't have it. */
export function plusSourceStatus(
  plus: PlusPlan | undefined,
  quota: ManagedQuota | undefined,
): { key: string; warn: boolean } | undefined {
  if (!plusOnOf(plus)) return undefined;
  if (isPlusProvisioning(plus, quota)) return { key: textKey("Getting Plus ready"), warn: false };
  if (isUsedUp(quota)) return { key: textKey("Quota used up"), warn: true };
  const down =
    (quota && !quota.enabled) ||
    quota?.state === "unavailable" ||
    UNAVAILABLE.includes(quota?.status);
  return down
    ? { key: textKey("Temporarily unavailable"), warn: true }
    : { key: textKey("Included in Plus"), warn: false };
}
