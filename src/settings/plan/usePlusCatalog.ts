import { useLoadFor } from "@/common/load/useLoadFor";
import { useServices } from "@/services/useServices";
import { pickPlusPlan } from "./planRecords";

/** The plan as it is sold, and the regions in which its cloud computers stand. */
export function usePlusCatalog() {
  const { api } = useServices();
  return useLoadFor("catalog", async () => {
    const { plans } = await api.call("billing.ListPlans", {});
    const plan = pickPlusPlan(plans);
    const { os_family, size_tier } = plan ?? {};
    const wanted = { ...(os_family && { os_family }), ...(size_tier && { size_tier }) };
    // Without the regions only their flags are missing.
    const { geos = [] } = await api.call("lifecycle.ListGeos", wanted).catch(() => ({ geos: [] }));
    return { plan, geos };
  });
}
