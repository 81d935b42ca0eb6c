import { createContext } from "react";
import type { LayerKey } from "./layerRegistry";

/** The layer that a view is drawn in. */
export const LayerKeyContext = createContext<LayerKey>(null);
