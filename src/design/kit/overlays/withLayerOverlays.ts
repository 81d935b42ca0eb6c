import { createLayerWrapper } from "../../layers/createLayerWrapper";
import { ToastHost } from "./ToastHost";

/** For the navigator: what it registers in place of each of its root screens. */
export const withLayerOverlays = createLayerWrapper(ToastHost);
