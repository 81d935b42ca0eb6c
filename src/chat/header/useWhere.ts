import { useLoadState } from "@/common/load/useLoadState";
import type { Session } from "@/core/contract/session";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { type Where, whereOf } from "./where";

export function useWhere(session: Session | undefined): Where {
  const { api } = useServices();
  const translator = useT();
  const id = session?.exec_machine_id || session?.runner_machine_id;
  const workspaceId = session?.workspace_id;
  const { data } = useLoadState(async () => {
    if (!id) return undefined;
    const machine = await api
      .call("machine.GetMachine", { machine_id: id, workspace_id: workspaceId })
      .catch(() => "unavailable" as const);
    return { id, machine };
  }, [api, id, workspaceId]);
  // The name of a machine that the session has left would be a lie.
  return whereOf(session, data?.id === id ? data?.machine : undefined, translator);
}
