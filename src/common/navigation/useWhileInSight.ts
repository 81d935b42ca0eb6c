import { use, useEffect } from "react";
import { LayerKeyContext, layerRegistry } from "@/design";
import { useNavigation } from "./useNavigation";

/**
 * Runs an effect while anything of this screen may show, and what it returned once a page covers the
 * screen. Beneath a sheet or the drawer the effect goes on. `effect` has to stay the same function.
 */
export function useWhileInSight(effect: () => () => void): void {
  const navigation = useNavigation();
  const key = use(LayerKeyContext);
  useEffect(() => {
    let stop: (() => void) | undefined;
    const setInSight = (inSight: boolean) => {
      if (inSight === Boolean(stop)) return;
      stop?.();
      stop = inSight ? effect() : undefined;
    };
    const follow = ({ routes }: { routes: readonly { key: string }[] }) => {
      const at = routes.findIndex((route) => route.key === key);
      const above = at < 0 ? [] : routes.slice(at + 1);
      setInSight(above.every((route) => layerRegistry.isPresented(route.key)));
    };
    setInSight(true);
    const stopListening = [
      navigation.addListener("state", ({ data }) => follow(data.state)),
      // A swipe back shows this screen before the one above it is gone.
      navigation.addListener("transitionStart", ({ data }) => {
        if (data.closing) follow(navigation.getState());
        else setInSight(true);
      }),
    ];
    return () => {
      for (const stopOne of stopListening) stopOne();
      setInSight(false);
    };
  }, [navigation, key, effect]);
}
