import { useEffect, useState } from "react";
import { useForeground } from "../load/useForeground";

/** The wall clock in milliseconds, read again at every interval. While not `active` it stands still. */
export function useNow(intervalMs = 1000, active = true): number {
  const [now, setNow] = useState(() => Date.now());
  const [wasActive, setWasActive] = useState(active);
  if (active !== wasActive) {
    // Resumes with the current time, not the one at which it was paused.
    setWasActive(active);
    if (active) setNow(Date.now());
  }
  useEffect(() => {
    if (!active) return;
    const timer = setInterval(() => setNow(Date.now()), intervalMs);
    return () => clearInterval(timer);
  }, [intervalMs, active]);
  // Android's timers stand still while the phone sleeps.
  useForeground(() => {
    if (active) setNow(Date.now());
  });
  return now;
}
