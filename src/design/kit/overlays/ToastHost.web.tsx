import { useContext, useLayoutEffect, useState, useSyncExternalStore } from "react";
import { createPortal } from "react-dom";
import { LayerKeyContext } from "../../layers/layerRegistry";
import { putOverLayers } from "../../layers/openLayers";
import { PlacedToast } from "./PlacedToast";
import type { ToastHostView } from "./toastHostProps";
import { toast } from "./toastStore";

/**
 * The host beside all screens draws every toast, over whichever layer is on top. A screen reader would
 * say again what mounts anew in another layer.
 */
export const ToastHost: ToastHostView = () =>
  useContext(LayerKeyContext) === null ? <OverLayers /> : null;

function OverLayers() {
  const current = useSyncExternalStore(toast.subscribe, toast.getState);
  const [place] = useState(() => document.createElement("div"));
  useLayoutEffect(() => putOverLayers(place), [place]);
  return createPortal(current ? <PlacedToast message={current} /> : null, place);
}
