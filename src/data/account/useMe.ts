import { type Load, useLoad } from "@/common/load/useLoad";
import { useServices } from "@/services/useServices";
import type { Me } from "../feed/feedReplies";

/** The account as the service tells of it when the page opens. */
export function useMe(): Load<Me> {
  const { api } = useServices();
  return useLoad(() => api.call<Me>("account.GetMe"), [api]);
}
