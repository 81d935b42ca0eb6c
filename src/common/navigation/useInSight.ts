import { useState, useSyncExternalStore } from "react";
import { useWhileInSight } from "@/design";
import { appState } from "@/services/platform/device/appState";

const isInFront = () => appState.current() !== "background";

/** False while the app is in the background or a page covers this screen; a sheet leaves it in sight. */
export function useInSight(): boolean {
  const [isUncovered, setUncovered] = useState(true);
  const [show] = useState(() => () => {
    setUncovered(true);
    return () => setUncovered(false);
  });
  useWhileInSight(show);
  return useSyncExternalStore(appState.onChange, isInFront) && isUncovered;
}
