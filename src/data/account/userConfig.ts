import { useLoadFor } from "@/common/load/useLoadFor";
import type { ApiClient } from "@/core/api/apiClient";
import type { ScopeConfig } from "@/core/contract/config";
import type { Delivery } from "@/core/contract/values/events";
import { useServices } from "@/services/useServices";
import type { Account } from "./account";
import { useAccount } from "./useAccount";

/** The settings that the service keeps for the user. */
export async function readUserConfig(api: ApiClient, account: Account): Promise<ScopeConfig> {
  const { user_id } = await account.me();
  return api.call("config.GetConfig", { scope: "user", scope_id: user_id });
}

/** How the user wants messages to reach an agent that is at work. Read on mount; a failure is silent. */
export function useDefaultDelivery(): Delivery {
  const { api } = useServices();
  const account = useAccount();
  const { data } = useLoadFor("config", () => readUserConfig(api, account));
  return data?.default_message_delivery === "steer" ? "steer" : "queue";
}
