import type { UseLayer } from "./layerParts";

/** Phones do so by themselves. */
export const useLayer: UseLayer = () => {};

/** For the navigator, after every change: which layers can be seen, and where the focus belongs. */
export const settleLayers = () => {};
