import type { FetchMessagesResponse } from "@/core/contract/frames";
import type { SessionEvent } from "@/core/contract/session";
import { isRecord } from "../params";

/** The events from `from` up to, not including, `by` were replaced by an edit; `marker` says so in the log. */
type Replaced = { from: number; by: number; marker: number };

export type Payload = Record<string, unknown>;

/** What an event carries beside its type and payload. */
export type EventExtras = { run_id?: string; clientMsgId?: string; created_at?: string };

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

  /** Every event above a number, replaced ones too: whoever follows the log counts them all. */
  after(seq: number): readonly SessionEvent[] {
    return this.events.slice(seq);
  }

  page(since: number, limit: number, includeSuperseded: boolean): FetchMessagesResponse {
    const messages: SessionEvent[] = [];
    for (let index = since; index < this.events.length; index += 1) {
      const event = this.events[index];
      if (!event) break;
      const range = this.replaced.find(
        ({ from, by, marker }) => event.seq >= from && event.seq < by && event.seq !== marker,
      );
      if (range && !includeSuperseded) continue;
      if (messages.length === limit) return { messages, has_more: true };
      messages.push(range ? { ...event, superseded_by_seq: range.by } : this.withEdit(event));
    }
    return { messages, has_more: false };
  }

  private withEdit(event: SessionEvent): SessionEvent {
    const edit = this.replaced.find(({ by }) => by === event.seq);
    return edit ? { ...event, edited_from_seq: edit.from } : event;
  }
}
