import { fieldsOf } from "@/core/contract/outsideData";
import type { PreviewPort } from "@/core/contract/preview";

export type Ports = readonly PreviewPort[];

/** The one empty list, so that a list which stays empty stays the same. */
export const NO_PORTS: Ports = [];

/** The ports that a session's agent has opened. */
export function sessionPorts(ports: Ports | undefined, sessionId: string): Ports {
  const own = ports?.filter(({ session_id }) => session_id === sessionId) ?? NO_PORTS;
  return own.length > 0 ? own : NO_PORTS;
}

/** What an event says of a session's ports; nothing if it is about another project. */
export function portsFromEvent(
  payload: unknown,
  projectId: string,
  sessionId: string,
): Ports | undefined {
  const { project_id, ports } = fieldsOf(payload);
  if (project_id !== projectId || !Array.isArray(ports)) return undefined;
  return sessionPorts(ports as Ports, sessionId);
}
