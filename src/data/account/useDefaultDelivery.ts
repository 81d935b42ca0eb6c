import { useLoadState } from "@/common/load/useLoadState";
import type { Delivery } from "@/core/contract/values/events";
import { useServices } from "@/services/useServices";

/** How the user wants messages to reach an agent that is at work. */
export function useDefaultDelivery(): Delivery {
  const { api, stores } = useServices();
  const { data } = useLoadState(async () => {
    const userId = stores.account.getState().userId ?? (await api.call("account.GetMe")).user_id;
    const config = await api.call("config.GetConfig", {
      scope: "user",
      scope_id: userId,
    });
    return config.default_message_delivery;
  }, [api, stores]);
  return data === "steer" ? "steer" : "queue";
}
