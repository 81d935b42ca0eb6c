import { useCall } from "@/common/load/useCall";
import { usePoll } from "@/common/load/usePoll";
import { useReconnected } from "@/common/load/useReconnected";
import { useUserEvent } from "@/common/load/useUserEvent";
import { errorReasonMsg, errReason, isCode } from "@/core/api/errors";
import { fieldsOf } from "@/core/contract/outsideData";
import { DEVICE_POLL_MS } from "../account/machines";

const NOTHING = { previews: [] };

/** What a project's computer serves, also when something comes or goes. */
export function useProjectPorts(projectId: string | undefined) {
  const load = useCall("preview.ListPorts", projectId ? { project_id: projectId } : undefined);
  const { error, reload, again } = load;
  useUserEvent(["preview.ports_changed"], ({ payload }) => {
    if (fieldsOf(payload).project_id === projectId) void reload();
  });
  useReconnected(reload);
  const isUnready = isCode(error, "ENV_NOT_READY");
  // Nothing tells when the computer runs again.
  usePoll(again, DEVICE_POLL_MS, isUnready);
  // One that starts or is stopped serves nothing. Whatever else is wrong with it has a text of its own.
  const isAtRest = isUnready && !errorReasonMsg(error.code, errReason(error));
  return isAtRest ? { ...load, data: NOTHING, error: undefined } : load;
}
