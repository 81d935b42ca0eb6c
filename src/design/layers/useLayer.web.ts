/*
 * Ties the layers' bookkeeping to React: a layer opens when its component mounts or is switched
 * on, and the function that opening returned serves as the effect's cleanup, which closes it.
 */
import { useEffectEvent, useLayoutEffect } from "react";
import type { UseLayer, UseOpenBeside } from "./layerParts";
import { openBeside, openLayer, settle } from "./openLayers";

export const useLayer: UseLayer = (parts, on = true) => {
  // The refs are read only on opening, when they are filled. Those without an HTML element are
  // left out.
  const open = useEffectEvent(() =>
    openLayer(parts.map(({ current }) => current).filter((part) => part instanceof HTMLElement)),
  );
  // A layout effect runs before the browser paints, so what lies beneath is closed off by the time
  // the layer shows.
  useLayoutEffect(() => {
    if (on) return open();
  }, [on]);
};

export const useOpenBeside: UseOpenBeside = (part) => {
  useLayoutEffect(() => {
    if (part.current instanceof HTMLElement) return openBeside(part.current);
  }, [part]);
};

export const settleLayers = () => settle();
