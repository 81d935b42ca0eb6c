import { useLoadState } from "@/common/load/useLoadState";
import { useReloadOncePast } from "@/common/load/useReloadOncePast";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { SubscriptionAccount } from "@/core/contract/account";
import { useServices } from "@/services/useServices";
import { harnessesFor, windowsOf } from "./rateWindows";

/** How much of an account is used. Nothing while it can't be used, or when the service doesn't say. */
export function useRateWindows({
  account_id,
  provider,
  state,
  disconnecting,
}: SubscriptionAccount) {
  const { api } = useServices();
  const live = state === "active" && !disconnecting;
  const { data = [], reload } = useLoadState(async () => {
    if (!live) return [];
    const { items = [] } = await api.call("catalog.ListManifests");
    const choices = await Promise.all(
      harnessesFor(items, provider).map((harness) =>
        // If one harness fails, the others still show.
        api.call("catalog.ListModelChoices", { harness }).catch(() => ({ groups: [] })),
      ),
    );
    return windowsOf(
      choices.flatMap(({ groups = [] }) => groups),
      account_id,
    );
  }, [api, account_id, provider, live]);
  useReloadOnFocus(reload);
  useReloadOncePast(
    reload,
    data.map(({ resets_at }) => resets_at),
  );
  return live ? data : [];
}
