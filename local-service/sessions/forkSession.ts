/*
 * Copies the parent's record and the start of its log into a new idle session. Followers hear
 * nothing until the closing sessions.change, when the copy is complete.
 */
import type { Account } from "../accounts/accounts";
import { isoTime } from "../clock";
import type { LocalService } from "../localService";
import type { ServiceSession } from "./serviceSession";

/** A new session that begins with a copy of another's conversation, up to an event and its turn's end. */
export function forkSession(
  { sessions, random, clock }: LocalService,
  account: Account,
  parent: ServiceSession,
  upTo: number,
): ServiceSession {
  const now = isoTime(clock.wall());
  const { pinned: _, fork_last_seq: _first, ...record } = parent.record;
  const fork = sessions.add(account.user_id, {
    ...record,
    session_id: random.id("ses"),
    parent_session_id: parent.id,
    spawned: false,
    state: "idle",
    created_at: now,
    updated_at: now,
    last_activity_at: now,
  });
  for (const event of parent.log.after(0)) {
    const endsTurn = event.type === "status" && event.payload.status !== "turn_started";
    // With upTo 5, a closing status at 6 and a message at 7, events 1 to 6 are copied.
    if (event.seq > upTo && !endsTurn) break;
    const { type, payload, created_at, run_id } = event;
    // Appending to the log directly keeps the original times and publishes nothing.
    fork.log.append(type, payload, created_at, run_id ? { run_id } : {});
  }
  sessions.change(fork, { fork_last_seq: fork.log.lastSeq });
  return fork;
}
