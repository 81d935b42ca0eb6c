/*
 * Folds one action at a time into a conversation's state and never changes the state it was given.
 * Logged events arrive at the end or as an older page, and both ways pass through one step that
 * removes the streamed pieces and outgoing messages they replace and notes their ids as done.
 * Streamed pieces are checked against those ids, so a late one can't bring back what the log
 * already shows. Sending may begin a local turn, which ends with a logged turn end or once nothing
 * sent is running.
 */
import { fieldsOf, isRecord, textOf } from "@/core/contract/outsideData";
import type { SessionEvent } from "@/core/contract/session";
import { answerKey, type EphemeralEvent } from "@/core/stores/commitStreaming";
import { TURN_END } from "@/core/stores/turnEnd";
import { isSteerStop } from "../fold/turnEndNotice";
import {
  type ConvAction,
  type ConvState,
  initialConv,
  type LocalEntry,
  runsTurn,
  type StreamEntry,
  type ThinkEntry,
} from "./convState";

type Payload = Readonly<Record<string, unknown>>;

/** The conversation after one more thing has happened; the same object when that changes nothing. */
export function convReducer(
  state: ConvState,
  action: ConvAction,
  now: number = Date.now(),
): ConvState {
  switch (action.type) {
    case "reset":
      return initialConv;
    case "hydrate": {
      // What was live is not restored: the local turn and the queue are left out, and streams and
      // thinks start empty. The done ids and answers stay, so late pieces of a message that the
      // restored log holds are still ignored.
      const { localTurnStart: _start, queue: _queue, ...kept } = action.state;
      const outbox = kept.outbox.filter(({ status }) => status === "failed");
      return { ...kept, streams: new Map(), thinks: new Map(), outbox };
    }
    case "prepend":
      return withOlder(state, action.msgs);
    case "persistent":
      // Only a seq above the highest one held is appended, which keeps the log in increasing
      // order. With maxSeq 5, a repeated 5 or a late 3 gives back the same state.
      return action.msg.seq > state.maxSeq ? withEvent(state, action.msg) : state;
    case "ephemeral":
      return withPartial(state, action.ev, now);
    case "send":
      return withSending(state, action, now);
    case "unsend": {
      const outbox = state.outbox.filter((entry) => entry.clientMsgId !== action.clientMsgId);
      return outbox.length === state.outbox.length ? state : { ...state, outbox };
    }
    case "sendResult":
      return withSent(state, action);
    case "answer": {
      const { approvalId, decision, answer, scope } = action;
      const given = { decision, answer, ...(scope ? { scope } : {}), status: "sending" };
      return { ...state, answers: new Map(state.answers).set(approvalId, given) };
    }
    case "answerResult": {
      const { approvalId, status, error, timedOut } = action;
      const given = state.answers.get(approvalId);
      if (!given) return state;
      const result = { ...given, status, error, timedOut: timedOut ? (true as const) : undefined };
      return { ...state, answers: new Map(state.answers).set(approvalId, result) };
    }
  }
}

/** Whether the log ends within a turn. One that the user steered goes on. */
export function hasOpenTurn(events: readonly SessionEvent[]): boolean {
  // Steer stops are passed over in the search, so a start followed by one is still found as the
  // last boundary and the turn counts as open. A log without a boundary, such as an empty one, has
  // no open turn.
  const last = events.findLast(({ type, payload }) => {
    const fields = type === "status" ? fieldsOf(payload) : {};
    return (
      fields.status === "turn_started" || (TURN_END.has(fields.status) && !isSteerStop(fields))
    );
  });
  return fieldsOf(last?.payload).status === "turn_started";
}

/**
 * Messages and thinking share one set of done ids; the prefix keeps a thinking from marking a
 * message with the same id as done.
 */
const thinkingId = (messageId: string) => `th:${messageId}`;

/** Under which the event's message or thinking counts as done. */
function doneId({ type, payload }: SessionEvent): string | undefined {
  const messageId = textOf(fieldsOf(payload).message_id);
  if (!messageId) return undefined;
  if (type === "message") return messageId;
  return type === "thinking" ? thinkingId(messageId) : undefined;
}

function withOlder(state: ConvState, events: readonly SessionEvent[]): ConvState {
  // With an empty log the whole page is older. Otherwise events from the first held seq on are
  // dropped: if the log begins at 5, a page of 4, 3, 4, 5 adds 3 and 4.
  const before = state.persisted[0]?.seq ?? Number.POSITIVE_INFINITY;
  const bySeq = new Map<number, SessionEvent>();
  for (const event of events) {
    if (event.seq < before && !bySeq.has(event.seq)) bySeq.set(event.seq, event);
  }
  if (bySeq.size === 0) return state;
  const older = [...bySeq.values()].sort((a, b) => a.seq - b.seq);
  return {
    ...settled(state, older),
    persisted: [...older, ...state.persisted],
    maxSeq: Math.max(state.maxSeq, older.at(-1)?.seq ?? 0),
  };
}

function withEvent(state: ConvState, event: SessionEvent): ConvState {
  // The old state goes in, with its maxSeq still below the event's seq; otherwise the event would
  // not count as news and a turn end would be ignored.
  return {
    ...settled(state, [event]),
    persisted: [...state.persisted, event],
    maxSeq: event.seq,
  };
}

/**
 * Takes out what was shown for want of the events that the log now holds. The first page of a history
 * may bring the very turn that is streaming.
 */
function settled(state: ConvState, events: readonly SessionEvent[]): ConvState {
  const streams = new Map(state.streams);
  const thinks = new Map(state.thinks);
  const echoed = new Set<unknown>();
  let runEnded = false;
  let turnEnded = false;
  for (const event of events) {
    const { type, seq } = event;
    const payload = fieldsOf(event.payload);
    const messageId = textOf(payload.message_id);
    // An older page may hold the ends of past turns, which must not stop what is streaming now.
    // When the log has already reached 6, a turn end at 5 leaves the remaining pieces alone.
    const isNews = seq > state.maxSeq;
    if (type === "message") {
      // Without an id, an old message may be any of its turn.
      if (messageId || isNews) streams.delete(answerKey(payload));
      if (payload.role === "user") echoed.add(payload.clientMsgId || event.clientMsgId);
    } else if (type === "thinking") {
      if (messageId) thinks.delete(messageId);
    } else if (type === "status" && isNews) {
      // A start after an end takes that end back, because the pieces held may belong to the new
      // turn. Only ends behind the last start of the batch count.
      if (payload.status === "turn_started") {
        runEnded = false;
        turnEnded = false;
      } else if (TURN_END.has(payload.status)) {
        runEnded = true;
        // A steer stop ends the run, whose pieces are then cleared, but not the turn, so
        // localTurnStart outlasts it.
        turnEnded ||= !isSteerStop(payload);
      }
    }
  }
  if (runEnded) {
    streams.clear();
    thinks.clear();
  }
  const outbox = state.outbox.filter((entry) => !echoed.has(entry.clientMsgId));
  const { localTurnStart, ...rest } = state;
  return {
    ...rest,
    ...(localTurnStart === undefined || turnEnded ? {} : { localTurnStart }),
    // All three only ever lose entries here.
    streams: streams.size === state.streams.size ? state.streams : streams,
    thinks: thinks.size === state.thinks.size ? state.thinks : thinks,
    outbox: outbox.length === state.outbox.length ? state.outbox : outbox,
    doneMessageIds: withAll(state.doneMessageIds, events.map(doneId)),
  };
}

function withPartial(state: ConvState, event: EphemeralEvent, now: number): ConvState {
  const payload = fieldsOf(event.payload);
  if (event.type === "status") {
    const { status, queue } = payload;
    return status === "queue_changed" && isRecord(queue)
      ? { ...state, queue: { ...queue } }
      : state;
  }
  if (event.type === "thinking") {
    const key = textOf(payload.message_id);
    if (!key || state.doneMessageIds.has(thinkingId(key))) return state;
    const entry = thinkingAfter(state.thinks.get(key), key, payload, now);
    return { ...state, thinks: new Map(state.thinks).set(key, entry) };
  }
  if (event.type === "message") {
    const key = answerKey(payload);
    if (state.doneMessageIds.has(key)) return state;
    const held = state.streams.get(key);
    const entry: StreamEntry = {
      key,
      role: textOf(payload.role),
      text: textAfter(held?.text, payload),
      turn: payload.turn,
      parent: textOf(payload.parent_tool_use_id) ?? held?.parent,
    };
    return { ...state, streams: new Map(state.streams).set(key, entry) };
  }
  return state;
}

function thinkingAfter(
  held: ThinkEntry | undefined,
  key: string,
  payload: Payload,
  now: number,
): ThinkEntry {
  const startedAt = held?.startedAt ?? now;
  // The end keeps the text gathered so far and ignores one in its own payload. If no piece came
  // before, the text is empty and startedAt is now.
  if (payload.ended) {
    const { summaryOnly, parent, text = "" } = held ?? {};
    const turn = payload.turn ?? held?.turn;
    const durationMs = typeof payload.duration_ms === "number" ? payload.duration_ms : undefined;
    return { key, text, summaryOnly, turn, parent, startedAt, ended: true, durationMs };
  }
  return {
    key,
    text: textAfter(held?.text, payload),
    summaryOnly:
      typeof payload.summary_only === "boolean" ? payload.summary_only : held?.summaryOnly,
    turn: payload.turn,
    parent: textOf(payload.parent_tool_use_id) ?? held?.parent,
    startedAt,
  };
}

function textAfter(held = "", { delta, text }: Payload): string {
  // Without delta the piece replaces what was held; with it, the piece is added. After "H", a
  // delta "i" gives "Hi", and so does a full "Hi".
  return (delta ? held : "") + (textOf(text) ?? "");
}

function withSending(
  state: ConvState,
  { clientMsgId, text, attachments, startedAt = undefined }: Extract<ConvAction, { type: "send" }>,
  now: number,
): ConvState {
  const known = state.outbox.some((entry) => entry.clientMsgId === clientMsgId);
  const entry: LocalEntry = { clientMsgId, text, attachments, status: "sending" };
  const outbox = known
    ? changed(state.outbox, clientMsgId, { status: "sending", error: undefined })
    : [...state.outbox, entry];
  // A message sent into a running turn joins it, so a start that is already held or logged stays
  // as it is.
  if (state.localTurnStart !== undefined || hasOpenTurn(state.persisted)) {
    return { ...state, outbox };
  }
  // A message that is tried again begins its turn now, whenever it was written.
  return { ...state, outbox, localTurnStart: known ? now : (startedAt ?? now) };
}

function withSent(
  state: ConvState,
  action: Extract<ConvAction, { type: "sendResult" }>,
): ConvState {
  const { clientMsgId, status, error, awaitingPlan } = action;
  const waits = awaitingPlan ? { awaitingPlan: true as const } : {};
  const outbox = changed(state.outbox, clientMsgId, { status, error, ...waits });
  // The local turn ends when no entry is running, be it that the last one failed, waits for a plan
  // or has left the outbox.
  const idle = state.localTurnStart !== undefined && !outbox.some(runsTurn);
  if (!idle) return outbox === state.outbox ? state : { ...state, outbox };
  const { localTurnStart: _, ...rest } = state;
  return { ...rest, outbox };
}

function changed(
  outbox: readonly LocalEntry[],
  clientMsgId: string,
  fields: Partial<LocalEntry>,
): readonly LocalEntry[] {
  // The same array for an unknown id lets withSent see that nothing changed.
  if (!outbox.some((entry) => entry.clientMsgId === clientMsgId)) return outbox;
  return outbox.map((entry) =>
    entry.clientMsgId === clientMsgId ? { ...entry, ...fields } : entry,
  );
}

function withAll(ids: ReadonlySet<string>, added: readonly (string | undefined)[]) {
  const fresh = added.filter((id) => id !== undefined && !ids.has(id)) as string[];
  return fresh.length === 0 ? ids : new Set([...ids, ...fresh]);
}
