import { useCall } from "@/common/load/useCall";
import { useLoadFor } from "@/common/load/useLoadFor";
import type { LoadedState } from "@/common/load/useLoadState";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import type { Machine } from "@/core/contract/machine";
import { useServices } from "@/services/useServices";

/** The account feature that lets somebody run tasks on their own devices. */
export const LOCAL_EXEC_FEATURE = "local_exec";

const NO_MACHINES: readonly Machine[] = [];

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

/** The user's machines, asked for as soon as they are `wanted`; absent until known. */
export function useMachineList(
  workspaceId: string | undefined,
  wanted = true,
): readonly Machine[] | undefined {
  const { data } = useCall(
    "machine.ListMachines",
    wanted ? { workspace_id: workspaceId } : undefined,
  );
  return data && (data.machines ?? NO_MACHINES);
}

/** One machine. It is asked for again when the workspace changes, and stays known meanwhile. */
export function useMachine(
  machineId: string | undefined,
  workspaceId: string | undefined,
): LoadedState<Machine> {
  const { api } = useServices();
  const machine = useLoadFor(machineId || undefined, (machine_id) =>
    api.call("machine.GetMachine", { machine_id, workspace_id: workspaceId }),
  );
  useReloadOnChange(machine, workspaceId);
  return machine;
}
