import { useIsFocused } from "@react-navigation/native";
import { useLoadFor } from "@/common/load/useLoadFor";
import { usePoll } from "@/common/load/usePoll";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { shellFeed } from "@/data/feed/shellFeed";
import { useServices, useSignedInService } from "@/services/useServices";
import { plusPollDelay, plusView } from "../plan/plusView";

/**
 * The user's plan, read again when the user comes back, and every few seconds while its cloud computer
 * is being set up, unless `poll` is false or the page has lost the focus.
 */
export function usePlus({ poll = true } = {}) {
  const { api } = useServices();
  const feed = useSignedInService(shellFeed);
  const { data, error, loading, reload } = useLoadFor("plus", async () => {
    const [detail, quota] = await Promise.all([
      api.call("billing.GetSubscription", {}),
      // Without it the plan counts as not used up.
      api.call("modelquota.GetManagedQuota").catch(() => undefined),
    ]);
    feed.putPlan(detail);
    return { detail, view: plusView(detail, quota) };
  });
  useReloadOnFocus(() => void reload());
  const focused = useIsFocused();
  const delay = poll ? plusPollDelay(data?.view, focused) : undefined;
  usePoll(() => void reload(), delay ?? 0, delay !== undefined && !loading);
  return { view: data?.view, detail: data?.detail, error, loading, reload };
}
