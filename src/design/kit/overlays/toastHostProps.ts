import type { ReactNode } from "react";

type ToastHostProps = {
  /** Distance from the top, where the skin shows the toast there. */
  top?: number;
  /** Renders nothing while the layer has a toast host of its own. */
  fallback?: boolean;
};

/** Draws the toast while its layer is the one on top. */
export type ToastHostView = (props: ToastHostProps) => ReactNode;
