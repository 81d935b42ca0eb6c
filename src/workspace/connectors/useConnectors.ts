import { useLoad } from "@/common/load/useLoad";
import type { ConnectorGrant } from "@/core/contract/connector";
import { useServices } from "@/services/useServices";
import { type LoadedConnectors, loadConnectors } from "./catalog";

/** Catalogue and grants. `onLoaded` sees them before they are shown. */
export function useConnectors(onLoaded?: (loaded: LoadedConnectors) => void) {
  const { api } = useServices();
  const { data, error, reload, set } = useLoad(async () => {
    const loaded = await loadConnectors(api);
    onLoaded?.(loaded);
    return loaded;
  });
  return {
    data,
    error,
    reload,
    /** Shows the grants that the connect flow has found. */
    putGrants(grants: readonly ConnectorGrant[]) {
      set((before) => before && { ...before, grants });
      // A load under way may still bring the ones from before; the next one takes its place.
      void reload();
    },
  };
}
