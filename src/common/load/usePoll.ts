import { useEffect, useEffectEvent } from "react";
import { appState } from "@/services/platform/device/appState";
import { useNavigation } from "../navigation/useNavigation";

/**
 * Calls `tick` at every interval while `on`. What falls due in the background or beneath another screen is
 * left out.
 */
export function usePoll(tick: () => void, intervalMs: number, on = true): void {
  const navigation = useNavigation();
  const due = useEffectEvent(() => {
    if (appState.current() === "active" && navigation.isFocused()) tick();
  });
  useEffect(() => {
    if (!on) return;
    const timer = setInterval(() => due(), intervalMs);
    return () => clearInterval(timer);
  }, [intervalMs, on]);
}
