import type { QueuedMessage, SendReply, Session } from "@/core/contract/session";
import type { TurnScript } from "../agent/turnScript";
import type { UserMessage } from "../agent/userMessage";
import { type Payload, SessionLog } from "./sessionLog";

export type WaitingMessage = QueuedMessage & Required<Pick<QueuedMessage, "text" | "state">>;

/** An answer or a thought that streams now, with its whole text so far. */
export type LiveText = { type: "message" | "thinking"; payload: Payload };

/** One session as the service holds it: its record, its log and what goes on in it now. */
export class ServiceSession {
  readonly log: SessionLog;
  /** By message id. */
  readonly partials = new Map<string, LiveText>();
  readonly queue: WaitingMessage[] = [];
  /** What stands in the log and waits for the plan, or for its turn once the plan runs. */
  readonly held: UserMessage[] = [];
  /** Replies by client message id: a message that is sent twice, under whatever key, arrives once. */
  readonly accepted = new Map<string, SendReply>();
  /** What its agent does about a message, where that isn't up to the usual scripts. */
  scriptFor?: (text: string) => TurnScript;
  /** Its creation counts as one. */
  private changes = 1;

  constructor(
    readonly ownerId: string,
    private fields: Session,
  ) {
    this.log = new SessionLog(fields.session_id);
  }

  get id(): string {
    return this.fields.session_id;
  }

  get state(): string {
    return this.fields.state;
  }

  /** The project that it belongs to. */
  get projectId(): string | undefined {
    return this.fields.standalone ? undefined : this.fields.project_id;
  }

  get record(): Session {
    const last_seq = this.log.lastSeq;
    return { fork_last_seq: 0, ...this.fields, last_seq, revision: this.changes + last_seq };
  }

  change(fields: Partial<Session>): void {
    this.changes += 1;
    this.fields = { ...this.fields, ...fields };
  }
}
