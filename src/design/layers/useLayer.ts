import type { UseLayer, UseOpenBeside } from "./layerParts";

/** Nothing to do here: a phone keeps what lies beneath a modal out of reach by itself. */
export const useLayer: UseLayer = () => {};

export const useOpenBeside: UseOpenBeside = () => {};

/** For the navigator, after every change: which layers can be seen, and where the focus belongs. */
export const settleLayers = () => {};
