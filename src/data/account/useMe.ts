import { type Load, useLoad } from "@/common/load/useLoad";
import type { Me } from "@/core/contract/account";
import { useServices } from "@/services/useServices";

/** The account as the service tells of it when the page opens. */
export function useMe(): Load<Me> {
  const { api } = useServices();
  return useLoad(() => api.call("account.GetMe"), [api]);
}
