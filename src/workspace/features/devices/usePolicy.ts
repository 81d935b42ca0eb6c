import { useCall } from "@/common/load/useCall";

/** What a machine lets agents do; nothing while either id is unknown. */
export function usePolicy(workspaceId: string | undefined, machineId: string | undefined) {
  return useCall(
    "machine.GetMachinePolicy",
    workspaceId && machineId ? { workspace_id: workspaceId, machine_id: machineId } : undefined,
  );
}
