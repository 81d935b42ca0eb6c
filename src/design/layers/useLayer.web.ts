import { useEffectEvent, useLayoutEffect } from "react";
import type { UseLayer } from "./layerParts";
import { openLayer, settle } from "./openLayers";

export const useLayer: UseLayer = (parts, on = true) => {
  const open = useEffectEvent(() =>
    openLayer(parts.map(({ current }) => current).filter((part) => part instanceof HTMLElement)),
  );
  useLayoutEffect(() => {
    if (on) return open();
  }, [on]);
};

export const settleLayers = () => settle();
