import { useLoadFor } from "@/common/load/useLoadFor";
import { useReconnected } from "@/common/load/useReconnected";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import { useUserEvent } from "@/common/load/useUserEvent";
import { useServices } from "@/services/useServices";
import { useTurnOccasion } from "../../session/useTurnOccasion";
import { NO_PORTS, type Ports, portsFromEvent, sessionPorts } from "./ports";

/**
 * The ports that a session's agent has opened, kept current by the service's events and loaded again
 * with each of its turns. Without a project there are none.
 */
export function useSessionPorts(projectId: string | undefined, sessionId: string): Ports {
  const { api } = useServices();
  const load = useLoadFor(projectId && `${projectId} ${sessionId}`, async () => {
    const { previews } = await api.call("preview.ListPorts", { project_id: projectId ?? "" });
    return sessionPorts(previews, sessionId);
  });
  useReloadOnChange(load, useTurnOccasion(sessionId));
  useUserEvent(["preview.ports_changed"], ({ payload }) => {
    const ports = projectId && portsFromEvent(payload, projectId, sessionId);
    if (ports) load.setData(ports);
  });
  useReconnected(load.reload);
  return load.data ?? NO_PORTS;
}
