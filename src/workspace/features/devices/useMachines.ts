import { useCall } from "@/common/load/useCall";
import { useFailureText } from "@/common/load/useLoad";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useWorkspaceId } from "@/data/account/useAccount";
import { visibleMachines } from "../model/machines";

/** The user's machines, as all pages about them list them. */
export function useMachines() {
  const workspace = useWorkspaceId();
  const workspaceId = workspace.data;
  const load = useCall(
    "machine.ListMachines",
    workspaceId ? { workspace_id: workspaceId } : undefined,
  );
  useReloadOnFocus(load.reload);
  const error = useFailureText(load);
  return {
    /** Absent until they are loaded. */
    data: load.data && visibleMachines(load.data.machines),
    error: error ?? workspace.error,
    workspaceId,
    reload: workspaceId ? load.reload : workspace.reload,
    /** Takes one out of the list without asking for it again. */
    drop: (machineId: string) =>
      load.setData(
        (held) =>
          held && { machines: held.machines?.filter(({ machine_id }) => machine_id !== machineId) },
      ),
  };
}
