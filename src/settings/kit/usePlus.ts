import { useIsFocused } from "@react-navigation/native";
import { useLoadFor } from "@/common/load/useLoadFor";
import { usePoll } from "@/common/load/usePoll";
import { useServices } from "@/services/useServices";
import { plusPollDelay, plusView } from "../plan/plusView";

/**
 * The user's plan. While its cloud computer is being set up it is read again every few seconds, unless
 * `poll` is false or the page has lost the focus.
 */
export function usePlus({ poll = true } = {}) {
  const { api } = useServices();
  const { data, error, loading, reload } = useLoadFor("plus", async () => {
    const [detail, quota] = await Promise.all([
      api.call("billing.GetSubscription", {}),
      // Without it the plan counts as not used up.
      api.call("modelquota.GetManagedQuota").catch(() => undefined),
    ]);
    return { detail, view: plusView(detail, quota) };
  });
  const focused = useIsFocused();
  const delay = poll ? plusPollDelay(data?.view, data?.detail, focused) : undefined;
  usePoll(() => void reload(), delay ?? 0, delay !== undefined && !loading);
  return { view: data?.view, detail: data?.detail, error, loading, reload };
}
