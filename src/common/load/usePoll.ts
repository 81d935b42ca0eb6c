import { useEffect, useEffectEvent } from "react";
import { appState } from "@/services/platform/device/appState";

/** Calls `tick` at every interval while `on`. What falls due in the background is left out. */
export function usePoll(tick: () => void, intervalMs: number, on = true): void {
  const due = useEffectEvent(() => {
    if (appState.current() === "active") tick();
  });
  useEffect(() => {
    if (!on) return;
    const timer = setInterval(() => due(), intervalMs);
    return () => clearInterval(timer);
  }, [intervalMs, on]);
}
