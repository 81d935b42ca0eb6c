/**
 * The two records that most of the client passes around. Fields are typed as plain texts where the
 * service may send values that this client does not know yet.
 */

export type Session = {
  session_id: string;
  state: string;
  /** Rises with every change of the record. */
  revision?: number;
  /** Sent with every message, so that the service can refuse one meant for an earlier state. */
  control_epoch?: number;
  last_seq?: number;
  updated_at?: string;
  /** The last event that a fork shares with its parent. */
  fork_last_seq?: number;
  /** Subagents that still run after the turn has ended. */
  background_subagents?: number;
  title?: string;
  project_id?: string;
  parent_session_id?: string;
  /** Screens read further fields of the record; each types the ones it needs. */
  [field: string]: unknown;
};

/** One entry of a session's persistent log. Shared read-only by every reader once stored. */
export type SessionEvent = {
  session_id: string;
  /** Position in the session's log, from 1, unique and increasing. */
  seq: number;
  type: string;
  payload: Record<string, unknown>;
  /** ISO 8601. */
  created_at: string;
  run_id?: string;
  lease_epoch?: number;
  local_seq?: number;
  clientMsgId?: string;
  /** Only on events fetched over HTTP: the message this one edits, or the later one that replaces it. */
  edited_from_seq?: number;
  superseded_by_seq?: number;
};
