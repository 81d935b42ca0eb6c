import { type Load, useLoad } from "@/common/load/useLoad";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { Plugin } from "@/core/contract/plugin";
import { useServices } from "@/services/useServices";

export function usePlugins(): Load<readonly Plugin[]> {
  const { api } = useServices();
  const load = useLoad(async () => (await api.call("plugin.ListPlugins")).items ?? []);
  useReloadOnFocus(load.reload);
  return load;
}
