import type { ComponentType } from "react";
import { LayerOverlays } from "./LayerOverlays";
import { LayerKeyContext } from "./layerRegistry";

type Screen<Props> = ComponentType<Props>;

/**
 * Makes what the navigator wraps its root screens in: the screen's layer, what lies over it, and a
 * toast host for screens without one. A screen always gets the same wrapper, or it would be mounted
 * anew. The toast host comes from the kit, which stands on this folder.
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
