import type { Machine } from "@/core/contract/machine";

/** The account feature that lets somebody run tasks on their own devices. */
export const LOCAL_EXEC_FEATURE = "local_exec";

/** The machine that was there most recently; the first of several, and any rather than none. */
export function lastSeenMachine<Seen extends Pick<Machine, "last_seen_at">>(
  machines: readonly Seen[],
): Seen | undefined {
  const seenAt = ({ last_seen_at }: Seen) =>
    Date.parse(last_seen_at ?? "") || Number.NEGATIVE_INFINITY;
  let latest: Seen | undefined;
  for (const machine of machines) {
    if (!latest || seenAt(machine) > seenAt(latest)) latest = machine;
  }
  return latest;
}
