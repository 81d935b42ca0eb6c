import { useEffect, useEffectEvent } from "react";
import { appState } from "@/services/platform/device/appState";

/**
 * Calls back each time the app returns from the background, not on mount. A system's dialog over the
 * app makes that "inactive" only, which is no return.
 */
export function useForeground(onReturn: () => void): void {
  const returned = useEffectEvent(onReturn);
  useEffect(() => {
    let wasAway = appState.current() === "background";
    return appState.onChange((state) => {
      if (state === "background") wasAway = true;
      if (state !== "active" || !wasAway) return;
      wasAway = false;
      returned();
    });
  }, []);
}
