import { useEffect, useEffectEvent } from "react";
import { useCall } from "@/common/load/useCall";
import { useForeground } from "@/common/load/useForeground";
import { useReloadOncePast } from "@/common/load/useReloadOncePast";
import type { PlusPlan } from "@/core/contract/billing";
import type { ManagedQuota } from "@/core/contract/modelquota";
import { type EventsState, eventsSince } from "@/core/stores/eventsStore";
import { useServices } from "@/services/useServices";
import { isUsedUp } from "./plusSource";

export type Plan = {
  plus: PlusPlan | undefined;
  /** The plan is missing only because its answer is still on the way. */
  plusPending: boolean;
  quota: ManagedQuota | undefined;
  reload(): void;
};

/**
 * The user's plan and what it has left for models, asked for on mount, when the user returns to the app,
 * and when an agent has found the quota used up. Neither waits for the other, and a failure silently
 * leaves what was known.
 */
export function usePlan(): Plan {
  const { stores } = useServices();
  const subscription = useCall("billing.GetSubscription", {});
  const quota = useCall("modelquota.GetManagedQuota", {});
  useReloadOncePast(quota.reload, [isUsedUp(quota.data) ? quota.data?.resets_at : undefined]);
  const reload = () => {
    void subscription.reload();
    void quota.reload();
  };
  useForeground(reload);
  const follow = useEffectEvent((now: EventsState, before: EventsState) => {
    for (const { type, payload } of eventsSince(now, before)) {
      if (type === "error" && payload?.code === "quota_exhausted") return reload();
    }
  });
  useEffect(() => stores.events.subscribe((...states) => follow(...states)), [stores]);
  const plus = subscription.data?.plus;
  return {
    plus,
    plusPending: subscription.loading && !plus,
    quota: quota.data,
    reload,
  };
}
