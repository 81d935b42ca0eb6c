import { createLayerWrapper } from "../../layers/createLayerWrapper";
import { ToastHost } from "./ToastHost";

/** The navigator wraps each of its root screens in this. */
export const withLayerOverlays = createLayerWrapper(ToastHost);
