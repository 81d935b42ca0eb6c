import { useLoadState } from "@/common/useLoadState";
import { useServices } from "@/services/useServices";
import type { Delivery } from "./composer/sendRules";

/** How the user wants messages to reach an agent that is at work. */
export function useDefaultDelivery(): Delivery {
  const { api, stores } = useServices();
  const { data } = useLoadState(async () => {
    const userId =
      stores.account.getState().userId ??
      (await api.call<{ user_id: string }>("account.GetMe")).user_id;
    const config = await api.call<{ default_message_delivery?: string }>("config.GetConfig", {
      scope: "user",
      scope_id: userId,
    });
    return config.default_message_delivery;
  }, [api, stores]);
  return data === "steer" ? "steer" : "queue";
}
