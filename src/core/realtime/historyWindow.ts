import type { FetchMessagesResponse } from "../contract/messaging";
import type { SessionEvent } from "../contract/session";
import { hasSeq } from "../hasSeq";
import type { HistoryWindow } from "../stores/eventsStore";

export type WindowPage = {
  /** Ascending. */
  events: SessionEvent[];
  window: HistoryWindow;
};

/** A service that knows windows says whether there is more before one; others answer with an ordinary page. */
export function isWindowReply(reply: FetchMessagesResponse): boolean {
  return reply.has_more_before !== undefined;
}

/** The end of a session's log, and the highest number that it stands for. */
export function tailPage(reply: FetchMessagesResponse): WindowPage & { top: number } {
  const events = inOrder(reply.messages);
  const minSeq = lowest(events[0]?.seq, reply.min_seq);
  const top = reply.window_max_seq ?? reply.max_seq ?? 0;
  return {
    events,
    top: Math.max(top, events.at(-1)?.seq ?? 0),
    window: windowFrom(minSeq, reply),
  };
}

/** What lies before the history loaded so far, which begins at `before`. */
export function olderPage(reply: FetchMessagesResponse, before: number): WindowPage {
  if (!isWindowReply(reply)) {
    return { events: [], window: { minSeq: before, hasMoreBefore: false, cutMidTurn: false } };
  }
  const events = inOrder(reply.messages).filter((event) => event.seq < before);
  const named = reply.min_seq !== undefined && reply.min_seq < before ? reply.min_seq : undefined;
  const minSeq = lowest(events[0]?.seq, named);
  const window = windowFrom(minSeq, reply);
  return { events, window: { ...window, minSeq: minSeq ?? before } };
}

function windowFrom(minSeq: number | null, reply: FetchMessagesResponse): HistoryWindow {
  return {
    minSeq,
    hasMoreBefore: minSeq !== null && reply.has_more_before === true,
    cutMidTurn: reply.cut_mid_turn === true,
  };
}

function lowest(first: number | undefined, named: number | undefined): number | null {
  if (first === undefined || named === undefined) return first ?? named ?? null;
  return Math.min(first, named);
}

function inOrder(events: readonly SessionEvent[] = []): SessionEvent[] {
  return events.filter(hasSeq).sort((a, b) => a.seq - b.seq);
}
