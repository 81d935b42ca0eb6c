import type { RealtimeEvent } from "../contract/frames";
import { fieldsOf } from "../contract/outsideData";
import type { SessionEvent } from "../contract/session";

/** The codes and reasons with which the client closes a socket. */
export const CLOSE = {
  byOwner: { code: 1000, reason: "client closed" },
  heartbeat: { code: 4000, reason: "heartbeat timeout" },
  silentSocket: { code: 4000, reason: "silent socket" },
  probe: { code: 4000, reason: "probe timeout" },
  handshake: { code: 4001, reason: "handshake timeout" },
  staleEpoch: { code: 4002, reason: "stale epoch" },
  wake: (reason: string) => ({ code: 4003, reason: `wake ${reason}` }),
} as const;

export type CloseWith = { code: number; reason: string };

const OPTIONAL_FIELDS = ["run_id", "lease_epoch", "local_seq", "clientMsgId"] as const;

/** The log entry that a persistent event stands for; fields that the frame lacks stay absent. */
export function toSessionEvent(
  event: RealtimeEvent & { seq: number },
  wallNow: () => number,
): SessionEvent {
  const entry: SessionEvent = {
    session_id: event.session_id,
    seq: event.seq,
    type: event.type,
    payload: fieldsOf(event.payload),
    created_at: event.created_at ?? new Date(wallNow()).toISOString(),
  };
  for (const field of OPTIONAL_FIELDS) {
    if (event[field] !== undefined) Object.assign(entry, { [field]: event[field] });
  }
  return entry;
}
