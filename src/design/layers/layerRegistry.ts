import { type ComponentType, createContext } from "react";
import { createStore } from "zustand/vanilla";

/** The key of the root route that a layer belongs to; null is the app's root, beneath all of them. */
export type LayerKey = string | null;

export type LayerOverlay = {
  id: string;
  component: ComponentType<{ layer: "root" | "screen" }>;
};

/** What the registry reads of the navigator's state; screens nested further down share their root route's layer. */
export type LayerState = { routes: readonly { key: string }[]; index?: number };

export type LayerRegistry = ReturnType<typeof createLayerRegistry>;

const SEE_THROUGH: ReadonlySet<string> = new Set(["formSheet", "transparentModal"]);

/**
 * Knows which layer is on top, what the app draws over it, and who shows the toast there. Sheets and
 * modals cover the app's root, so what lies over everything has to be drawn inside them.
 */
export function createLayerRegistry() {
  const top = createStore<LayerKey>(() => null);
  const overlays = createStore<readonly LayerOverlay[]>(() => []);
  const toastHosts = createStore<readonly LayerKey[]>(() => []);

  let open: readonly string[] = [];
  /** How the routes that aren't plain pages are presented. */
  const presented = new Map<string, string>();

  return {
    /** For the navigator: its state once it is ready and after every change. */
    setLayerState(state: LayerState) {
      const now = state.routes.slice(0, (state.index ?? state.routes.length - 1) + 1);
      const keys = now.map((route) => route.key);
      for (const key of open) if (!keys.includes(key)) presented.delete(key);
      open = keys;
      const last = open.at(-1);
      // A page above a sheet covers it, and the app's root lies over every page.
      top.setState(last !== undefined && presented.has(last) ? last : null, true);
    },
    /**
     * For the navigator, while it renders: how a route is presented; nothing for a plain page. It counts
     * from the next `setLayerState` on.
     */
    notePresentation(key: string, presentation: string | undefined) {
      if (presentation) presented.set(key, presentation);
      else presented.delete(key);
    },
    isPresented: (key: string) => presented.has(key),
    /** A sheet or the drawer leaves something of what is beneath it in sight; all else covers it. */
    isCovering: (key: string) => !SEE_THROUGH.has(presented.get(key) ?? ""),

    getTopLayer: top.getState,
    subscribeTopLayer: top.subscribe,
    isTopLayer: (key: LayerKey, topLayer: LayerKey) => key === topLayer,

    /**
     * Registers an overlay until the returned function is called. The same id again replaces the
     * earlier one.
     */
    registerLayerOverlay(id: string, component: LayerOverlay["component"]) {
      const overlay = { id, component };
      overlays.setState([...overlays.getState().filter((other) => other.id !== id), overlay], true);
      return () => {
        const now = overlays.getState();
        if (now.includes(overlay)) {
          overlays.setState(
            now.filter((other) => other !== overlay),
            true,
          );
        }
      };
    },
    getLayerOverlays: overlays.getState,
    subscribeLayerOverlays: overlays.subscribe,

    /** Records a toast host of the layer's own until the returned function runs. */
    registerToastHost(key: LayerKey) {
      toastHosts.setState([...toastHosts.getState(), key], true);
      let registered = true;
      return () => {
        if (!registered) return;
        registered = false;
        const now = toastHosts.getState();
        const at = now.indexOf(key);
        toastHosts.setState([...now.slice(0, at), ...now.slice(at + 1)], true);
      };
    },
    hasToastHost: (key: LayerKey) => toastHosts.getState().includes(key),
    subscribeToastHosts: toastHosts.subscribe,
    /** The fallback host that every screen carries gives way to one of the layer's own. */
    shouldRenderToastHost: (
      key: LayerKey,
      topLayer: LayerKey,
      fallback: boolean,
      hasDedicated: boolean,
    ) => key === topLayer && !(fallback && hasDedicated),
  };
}

export const layerRegistry = createLayerRegistry();

/** The layer that a view is rendered in. */
export const LayerKeyContext = createContext<LayerKey>(null);
