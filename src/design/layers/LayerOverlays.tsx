import { useSyncExternalStore } from "react";
import { type LayerKey, layerRegistry } from "./layerRegistry";

/** What the app draws over everything, in whichever layer is on top. */
export function LayerOverlays({ layerKey }: { layerKey: LayerKey }) {
  const top = useSyncExternalStore(layerRegistry.subscribeTopLayer, layerRegistry.getTopLayer);
  const overlays = useSyncExternalStore(
    layerRegistry.subscribeLayerOverlays,
    layerRegistry.getLayerOverlays,
  );
  if (!layerRegistry.isTopLayer(layerKey, top)) return null;
  return overlays.map(({ id, component: Overlay }) => (
    <Overlay key={id} layer={layerKey === null ? "root" : "screen"} />
  ));
}
