import { nextMidnight } from "@/core/days";

/** From the device's last midnight to its next one, as the service reads times. */
export function todayRange(now: number): { from: string; to: string } {
  const midnight = new Date(now).setHours(0, 0, 0, 0);
  return { from: new Date(midnight).toISOString(), to: new Date(nextMidnight(now)).toISOString() };
}
