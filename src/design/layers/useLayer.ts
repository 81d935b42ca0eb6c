import type { UseLayer, UseOpenBeside } from "./layerParts";

/** Phones do so by themselves. */
export const useLayer: UseLayer = () => {};

export const useOpenBeside: UseOpenBeside = () => {};

/** For the navigator, after every change: which layers can be seen, and where the focus belongs. */
export const settleLayers = () => {};
