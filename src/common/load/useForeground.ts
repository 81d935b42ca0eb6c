import { useEffect, useEffectEvent } from "react";
import { appState } from "@/services/platform/device/appState";

/** Calls back each time the app returns to the foreground, not on mount. */
export function useForeground(onReturn: () => void): void {
  const returned = useEffectEvent(onReturn);
  useEffect(() => {
    let last = appState.current();
    return appState.onChange((state) => {
      const back = state === "active" && last !== "active";
      last = state;
      if (back) returned();
    });
  }, []);
}
