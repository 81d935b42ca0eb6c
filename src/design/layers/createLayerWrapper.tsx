import type { ComponentType } from "react";
import { LayerOverlays } from "./LayerOverlays";
import { LayerKeyContext } from "./layerRegistry";

type Screen<Props> = ComponentType<Props>;

/**
 * Makes the wrapper for the navigator's root screens: it adds the screen's layer, the overlays and
 * a fallback toast host. A screen always gets the same wrapper, or React would remount it. The
 * toast host is a parameter because the kit imports this folder.
 */
export function createLayerWrapper(ToastHost: ComponentType<{ fallback: true }>) {
  const wrappers = new WeakMap<object, unknown>();

  return function withLayerOverlays<Props extends { route: { key: string } }>(
    Wrapped: Screen<Props>,
  ): Screen<Props> {
    const known = wrappers.get(Wrapped) as Screen<Props> | undefined;
    if (known) return known;

    const WithLayerOverlays: Screen<Props> = (props) => (
      <LayerKeyContext value={props.route.key}>
        <Wrapped {...props} />
        <LayerOverlays layerKey={props.route.key} />
        <ToastHost fallback />
      </LayerKeyContext>
    );
    WithLayerOverlays.displayName = `WithLayerOverlays(${Wrapped.displayName || Wrapped.name || "Screen"})`;
    wrappers.set(Wrapped, WithLayerOverlays);
    return WithLayerOverlays;
  };
}
