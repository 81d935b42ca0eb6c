import { NavigationContext } from "@react-navigation/native";
import { useSyncExternalStore } from "react";
import { type LayerKey, layerRegistry } from "./layerRegistry";

/**
 * What the app draws over everything, in whichever layer is on top. It belongs to none of the screens, so
 * a question stays open when they change.
 */
export function LayerOverlays({ layerKey }: { layerKey: LayerKey }) {
  const top = useSyncExternalStore(layerRegistry.subscribeTopLayer, layerRegistry.getTopLayer);
  const overlays = useSyncExternalStore(
    layerRegistry.subscribeLayerOverlays,
    layerRegistry.getLayerOverlays,
  );
  if (!layerRegistry.isTopLayer(layerKey, top)) return null;
  return (
    <NavigationContext value={undefined}>
      {overlays.map(({ id, component: Overlay }) => (
        <Overlay key={id} layer={layerKey === null ? "root" : "screen"} />
      ))}
    </NavigationContext>
  );
}
