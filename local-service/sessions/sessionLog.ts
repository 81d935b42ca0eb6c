import type { FetchMessagesResponse } from "@/core/contract/messaging";
import { isRecord } from "@/core/contract/outsideData";
import type { MessageAttachment, SessionEvent } from "@/core/contract/session";

/** The events from `from` up to, not including, `by` were replaced by an edit; `marker` says so in the log. */
type Replaced = { from: number; by: number; marker: number };

export type Payload = Record<string, unknown>;

/** What an event carries beside its type and payload. */
export type EventExtras = Partial<Pick<SessionEvent, "run_id" | "clientMsgId" | "created_at">>;

/** The persistent events of one session, numbered from 1 without a gap. */
export class SessionLog {
  private readonly events: SessionEvent[] = [];
  private readonly replaced: Replaced[] = [];

  constructor(private readonly sessionId: string) {}

  get lastSeq(): number {
    return this.events.length;
  }

  append(type: string, payload: Payload, at: string, extras: EventExtras = {}): SessionEvent {
    const event: SessionEvent = {
      session_id: this.sessionId,
      seq: this.lastSeq + 1,
      type,
      payload,
      created_at: at,
      ...extras,
    };
    this.events.push(event);
    const superseded = payload.status === "messages_superseded" ? payload.superseded : undefined;
    if (isRecord(superseded)) {
      this.replaced.push({
        from: Number(superseded.from_seq),
        by: Number(superseded.new_seq),
        marker: event.seq,
      });
    }
    return event;
  }

  /** When the last event happened, in milliseconds since the epoch. */
  get lastTime(): number {
    return Date.parse(this.events.at(-1)?.created_at ?? "");
  }

  /** The run that wrote last. */
  get lastRun(): string | undefined {
    return this.events.findLast(({ run_id }) => run_id !== undefined)?.run_id;
  }

  /** What was last said of a tool call. */
  toolCall(id: string): Payload | undefined {
    const isOfCall = ({ type, payload }: SessionEvent) =>
      type === "tool" && payload.tool_call_id === id;
    return this.events.findLast(isOfCall)?.payload;
  }

  /** The number of the user's last message, 0 without one. */
  get lastQuestion(): number {
    return this.events.findLast(({ seq }) => this.isQuestion(seq))?.seq ?? 0;
  }

  /** Whether a number is that of a message of the user which still stands. */
  isQuestion(seq: number): boolean {
    const event = this.events[seq - 1];
    return event?.type === "message" && event.payload.role === "user" && !this.rangeOf(event);
  }

  /** The files that a message came with. */
  attachmentsOf(seq: number): readonly MessageAttachment[] {
    const attachments = this.events[seq - 1]?.payload.attachments;
    return Array.isArray(attachments) ? attachments : [];
  }

  /** How many messages the user would still see from a number on. */
  countMessages(from: number): number {
    return this.after(from - 1).filter((event) => {
      return event.type === "message" && !event.payload.parent_tool_use_id && !this.rangeOf(event);
    }).length;
  }

  /** Every event above a number, replaced ones too: whoever follows the log counts them all. */
  after(seq: number): readonly SessionEvent[] {
    return this.events.slice(seq);
  }

  page(since: number, limit: number, includeSuperseded: boolean): FetchMessagesResponse {
    const messages: SessionEvent[] = [];
    for (let index = since; index < this.events.length; index += 1) {
      const event = this.events[index];
      if (!event) break;
      const range = this.rangeOf(event);
      if (range && !includeSuperseded) continue;
      if (messages.length === limit) return { messages, has_more: true };
      const edit = this.replaced.find(({ by }) => by === event.seq);
      const edited_from_seq = edit && !range ? edit.from : 0;
      messages.push({ ...event, edited_from_seq, superseded_by_seq: range?.by ?? 0 });
    }
    return { messages, has_more: false };
  }

  private rangeOf({ seq }: SessionEvent): Replaced | undefined {
    return this.replaced.find(({ from, by, marker }) => seq >= from && seq < by && seq !== marker);
  }
}
