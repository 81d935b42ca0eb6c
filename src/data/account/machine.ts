/** A computer that runs tasks, as "machine.ListMachines" lists it. */
export type Machine = {
  readonly machine_id: string;
  readonly kind?: string;
  readonly name?: string;
  /** The same in all records of one physical device. */
  readonly device_id?: string;
  readonly status?: string;
  readonly revoked_at?: string;
  readonly capabilities?: readonly string[];
  /** False where running tasks was turned off. */
  readonly exec_enabled?: boolean;
  readonly last_seen_at?: string;
  readonly os_name?: string;
  readonly os_version?: string;
  readonly platform?: string;
  /** Screens that show machines read further fields. */
  readonly [field: string]: unknown;
};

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
