import { useCall } from "@/common/load/useCall";
import { useReconnected } from "@/common/load/useReconnected";
import { useUserEvent } from "@/common/load/useUserEvent";
import { fieldsOf } from "@/core/contract/outsideData";

/** What a project's computer serves, also when something comes or goes. */
export function useProjectPorts(projectId: string | undefined) {
  const load = useCall("preview.ListPorts", projectId ? { project_id: projectId } : undefined);
  const { reload } = load;
  useUserEvent(["preview.ports_changed"], ({ payload }) => {
    if (fieldsOf(payload).project_id === projectId) void reload();
  });
  useReconnected(reload);
  return load;
}
