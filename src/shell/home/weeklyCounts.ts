import { parseTime } from "@/timeline/text/parseTime";

const WEEK_MS = 7 * 24 * 60 * 60_000;

/** How many of the times fall in each of the last weeks, oldest first; the last one ends now. */
export function weeklyCounts(times: readonly string[], now: number, weeks = 12): number[] {
  const counts: number[] = Array(weeks).fill(0);
  for (const time of times) {
    const at = parseTime(time);
    if (at === undefined || at > now) continue;
    const slot = weeks - 1 - Math.floor((now - at) / WEEK_MS);
    if (slot >= 0) counts[slot] = (counts[slot] ?? 0) + 1;
  }
  return counts;
}
