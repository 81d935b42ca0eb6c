import { useCall } from "@/common/load/useCall";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";

/** What a machine lets agents do; nothing while either id is unknown. */
export function usePolicy(workspaceId: string | undefined, machineId: string | undefined) {
  const policy = useCall(
    "machine.GetMachinePolicy",
    workspaceId && machineId ? { workspace_id: workspaceId, machine_id: machineId } : undefined,
  );
  // It is changed on the machine itself.
  useReloadOnFocus(policy.reload);
  return policy;
}
