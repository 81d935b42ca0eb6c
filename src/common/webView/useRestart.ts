import { useRef, useState } from "react";
import { appState } from "@/services/platform/device/appState";
import { useForeground } from "../load/useForeground";

/** A page that is too large for the phone would otherwise begin again and again. */
const LEAST_MS = 10_000;

/**
 * Counts how often a page has to begin anew, since the phone has ended its process. Phones do so above
 * all while the app is behind; then it begins when the user comes back.
 */
export function useRestart() {
  const [restarts, setRestarts] = useState(0);
  const hasEnded = useRef(false);
  const restartedAt = useRef(0);
  const restart = () => {
    hasEnded.current = false;
    restartedAt.current = Date.now();
    setRestarts((count) => count + 1);
  };
  useForeground(() => {
    if (hasEnded.current) restart();
  });
  const end = () => {
    hasEnded.current = true;
    const isSoon = Date.now() - restartedAt.current < LEAST_MS;
    if (!isSoon && appState.current() !== "background") restart();
  };
  return { restarts, end };
}
