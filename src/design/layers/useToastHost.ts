import { useContext, useEffect, useSyncExternalStore } from "react";
import { LayerKeyContext, layerRegistry } from "./layerRegistry";

/**
 * Whether this toast host should render the toast. Unless it is a fallback, it registers for its
 * layer.
 */
export function useToastHost(fallback: boolean): boolean {
  const key = useContext(LayerKeyContext);
  const top = useSyncExternalStore(layerRegistry.subscribeTopLayer, layerRegistry.getTopLayer);
  const dedicated = useSyncExternalStore(layerRegistry.subscribeToastHosts, () =>
    layerRegistry.hasToastHost(key),
  );
  useEffect(() => {
    if (!fallback) return layerRegistry.registerToastHost(key);
  }, [key, fallback]);
  return layerRegistry.shouldRenderToastHost(key, top, fallback, dedicated);
}
