import { isRecord } from "../contract/outsideData";

/** Whether the program that runs the agent on the cloud computer answers. */
export type RunnerPresence = {
  /** The service can tell. */
  supported: boolean;
  /** "online", "unresponsive" or "offline"; absent while unknown. */
  state?: string;
  /** Since when it is unresponsive. */
  since?: string;
  /** Learnt after the client itself had been cut off. */
  viaReconnect?: true;
};

export const PRESENCE_UNKNOWN: RunnerPresence = { supported: true };
export const PRESENCE_UNSUPPORTED: RunnerPresence = { supported: false };

/** From the reply of "messaging.GetRunnerPresence". */
export function presenceFromFetch(
  reply: { state?: string; unresponsive_since?: string },
  viaReconnect: boolean,
): RunnerPresence {
  const presence = presenceOf(reply.state, reply.unresponsive_since);
  return viaReconnect ? { ...presence, viaReconnect } : presence;
}

/** From the payload of a runner-presence event. */
export function presenceFromEvent(payload: unknown): RunnerPresence {
  return isRecord(payload) ? presenceOf(payload.state, payload.started_at) : PRESENCE_UNKNOWN;
}

export function samePresence(a: RunnerPresence, b: RunnerPresence): boolean {
  return (
    a.supported === b.supported &&
    a.state === b.state &&
    a.since === b.since &&
    a.viaReconnect === b.viaReconnect
  );
}

function presenceOf(state: unknown, since: unknown): RunnerPresence {
  const presence: RunnerPresence = { supported: true };
  if (typeof state === "string") presence.state = state;
  if (state === "unresponsive" && typeof since === "string" && since) presence.since = since;
  return presence;
}
