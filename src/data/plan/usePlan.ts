import { useCall } from "@/common/load/useCall";
import { useReloadOncePast } from "@/common/load/useReloadOncePast";
import type { PlusPlan } from "@/core/contract/billing";
import type { ManagedQuota } from "@/core/contract/modelquota";
import { isUsedUp } from "./plusSource";

export type Plan = {
  plus: PlusPlan | undefined;
  /** The plan is missing only because its answer is still on the way. */
  plusPending: boolean;
  quota: ManagedQuota | undefined;
  reload(): void;
};

/**
 * The user's plan and what it has left for models, asked for on mount. Neither waits for the other,
 * and a failure silently leaves what was known.
 */
export function usePlan(): Plan {
  const subscription = useCall("billing.GetSubscription", {});
  const quota = useCall("modelquota.GetManagedQuota", {});
  useReloadOncePast(quota.reload, [isUsedUp(quota.data) ? quota.data?.resets_at : undefined]);
  const plus = subscription.data?.plus;
  return {
    plus,
    plusPending: subscription.loading && !plus,
    quota: quota.data,
    reload: () => {
      void subscription.reload();
      void quota.reload();
    },
  };
}
