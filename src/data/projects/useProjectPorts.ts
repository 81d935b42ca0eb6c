import { useCall } from "@/common/load/useCall";
import { usePoll } from "@/common/load/usePoll";
import { useReconnected } from "@/common/load/useReconnected";
import { useUserEvent } from "@/common/load/useUserEvent";
import { isCode } from "@/core/api/errors";
import { fieldsOf } from "@/core/contract/outsideData";
import { DEVICE_POLL_MS } from "../account/machines";

/** What a project's computer serves, also when something comes or goes. */
export function useProjectPorts(projectId: string | undefined) {
  const load = useCall("preview.ListPorts", projectId ? { project_id: projectId } : undefined);
  const { error, reload, again } = load;
  useUserEvent(["preview.ports_changed"], ({ payload }) => {
    if (fieldsOf(payload).project_id === projectId) void reload();
  });
  useReconnected(reload);
  // While the computer starts it can't say, and nothing tells when it runs.
  usePoll(again, DEVICE_POLL_MS, isCode(error, "ENV_NOT_READY"));
  return load;
}
