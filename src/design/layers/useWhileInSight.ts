import { NavigationContext, type ParamListBase } from "@react-navigation/native";
import type { NativeStackNavigationProp } from "@react-navigation/native-stack";
import { use, useEffect } from "react";
import { LayerKeyContext, layerRegistry } from "./layerRegistry";

/**
 * Runs an effect while anything of this screen may show, and what it returned once a page covers the
 * screen. Beneath a sheet or the drawer the effect goes on, and on no screen, such as over the whole
 * app, it always does. `effect` has to stay the same function.
 */
export function useWhileInSight(effect: () => () => void): void {
  const screen = use(NavigationContext) as NativeStackNavigationProp<ParamListBase> | undefined;
  const key = use(LayerKeyContext);
  useEffect(() => {
    if (!screen) return effect();
    let stop: (() => void) | undefined;
    const setInSight = (inSight: boolean) => {
      if (inSight === Boolean(stop)) return;
      stop?.();
      stop = inSight ? effect() : undefined;
    };
    const follow = ({ routes }: { routes: readonly { key: string }[] }) => {
      const at = routes.findIndex((route) => route.key === key);
      const above = at < 0 ? [] : routes.slice(at + 1);
      setInSight(!above.some((route) => layerRegistry.isCovering(route.key)));
    };
    // What an agent does goes on beneath a page, and may begin something there.
    follow(screen.getState());
    const stopListening = [
      screen.addListener("state", ({ data }) => follow(data.state)),
      // A swipe back shows this screen before the one above it is gone.
      screen.addListener("transitionStart", ({ data }) => {
        if (data.closing) follow(screen.getState());
        else setInSight(true);
      }),
    ];
    return () => {
      for (const stopOne of stopListening) stopOne();
      setInSight(false);
    };
  }, [screen, key, effect]);
}
