import { IGNORE_THROWN, type OnThrown } from "../contained";
import { fieldsOf, isRecord, textOf } from "../contract/outsideData";
import type { SessionEvent } from "../contract/session";
import { withKey, withoutKey } from "../keyed";
import { shapeReader } from "../shape";
import { StreamingDraft } from "./streamingDraft";
import type {
  SessionQueue,
  StreamingEntry,
  StreamingState,
  StreamingStore,
} from "./streamingStore";
import { TURN_END } from "./turnEnd";

/** Stands for the pieces of a text that were streamed while nobody listened. */
const GAP = " … ";

/** What one open sync knows of partials that are over. */
export type StreamingTracker = {
  /** Answers and thinking whose event is in the log; their late partials are ignored. */
  doneAnswers: Set<string>;
  doneThinking: Set<string>;
  /** Sequence number, as text, of the status that opened the current turn. */
  turnId: string;
  /** Texts from before the latest subscription: the piece that comes next may not join on to them. */
  cut: Set<string>;
};

/** An event that the service sends live only and never stores. */
export type EphemeralEvent = { type: string; payload?: unknown };

type Payload = Readonly<Record<string, unknown>>;

export function createStreamingTracker(): StreamingTracker {
  return { doneAnswers: new Set(), doneThinking: new Set(), turnId: "", cut: new Set() };
}

/** Takes what the log now holds out of the live text, then adds the new partials; one write at most. */
export function commitStreaming(
  store: StreamingStore,
  sessionId: string,
  tracker: StreamingTracker,
  persistent: readonly SessionEvent[],
  ephemeral: readonly EphemeralEvent[],
  now: number,
  onThrown: OnThrown = IGNORE_THROWN,
): void {
  const state = store.getState();
  const draft = new StreamingDraft(state.bySession[sessionId]);
  for (const event of persistent) {
    try {
      settle(draft, tracker, event);
    } catch (error) {
      onThrown(`live text at event ${event.seq}`, error);
    }
  }

  let queue = state.queueBySession[sessionId];
  for (const event of ephemeral) {
    try {
      const payload = fieldsOf(event.payload);
      if (event.type === "message") addAnswer(draft, tracker, payload);
      else if (event.type === "thinking") addThinking(draft, tracker, payload, now);
      else if (event.type === "status") queue = changedQueue(payload) ?? queue;
    } catch (error) {
      onThrown("live text", error);
    }
  }
  write(store, sessionId, draft.result(), queue);
}

/**
 * Drops partials that the tracker knows as done and, given the number of the current turn, answers
 * that belong to another.
 */
export function pruneStreaming(
  store: StreamingStore,
  sessionId: string,
  tracker: StreamingTracker,
  turn?: number,
): void {
  const state = store.getState();
  const entry = state.bySession[sessionId];
  if (!entry) return;
  const draft = new StreamingDraft(entry);
  for (const key of Object.keys(entry.answers)) {
    const keyTurn = /^turn-(\d+)-/.exec(key)?.[1];
    const otherTurn = turn !== undefined && keyTurn !== undefined && Number(keyTurn) !== turn;
    if (otherTurn || tracker.doneAnswers.has(key)) draft.removeAnswer(key);
  }
  for (const id of Object.keys(entry.thinking)) {
    if (tracker.doneThinking.has(id)) draft.removeThinking(id);
  }
  write(store, sessionId, draft.result(), state.queueBySession[sessionId]);
}

function settle(draft: StreamingDraft, tracker: StreamingTracker, event: SessionEvent): void {
  const payload = fieldsOf(event.payload);
  const messageId = textOf(payload.message_id);
  if (event.type === "message") {
    if (messageId) tracker.doneAnswers.add(messageId);
    draft.removeAnswer(answerKey(payload));
  } else if (event.type === "thinking" && messageId) {
    tracker.doneThinking.add(messageId);
    draft.removeThinking(messageId);
  } else if (event.type === "status" && payload.status === "turn_started") {
    tracker.turnId = String(event.seq);
    draft.setTurn(tracker.turnId);
  } else if (event.type === "status" && TURN_END.has(payload.status)) {
    draft.drop();
  }
}

function addAnswer(draft: StreamingDraft, tracker: StreamingTracker, payload: Payload): void {
  if (payload.role !== "assistant") return;
  const key = answerKey(payload);
  if (tracker.doneAnswers.has(key)) return;
  const held = draft.entry?.answers[key];
  const text = nextText(tracker, key, held?.text, payload);
  if (held?.text === text) return;
  const parent = textOf(payload.parent_tool_use_id) ?? held?.parent;
  draft.putAnswer({ messageId: key, text, parent }, tracker.turnId);
}

function addThinking(
  draft: StreamingDraft,
  tracker: StreamingTracker,
  payload: Payload,
  now: number,
): void {
  const messageId = textOf(payload.message_id);
  if (!messageId || tracker.doneThinking.has(messageId)) return;
  const held = draft.entry?.thinking[messageId];
  const base = held ?? { messageId, text: "", startedAt: now };
  if (payload.ended) {
    const durationMs =
      typeof payload.duration_ms === "number" ? payload.duration_ms : held?.durationMs;
    if (held?.ended && held.durationMs === durationMs) return;
    draft.putThinking({ ...base, ended: true, durationMs }, tracker.turnId);
    return;
  }
  const text = nextText(tracker, messageId, held?.text, payload);
  if (held?.text === text) return;
  const summaryOnly =
    typeof payload.summary_only === "boolean" ? payload.summary_only : held?.summaryOnly;
  const parent = textOf(payload.parent_tool_use_id) ?? held?.parent;
  draft.putThinking({ ...base, text, summaryOnly, parent }, tracker.turnId);
}

/** Messages without an id are told apart by turn and role. */
export function answerKey(payload: Payload): string {
  const turn = typeof payload.turn === "number" ? payload.turn : 0;
  return textOf(payload.message_id) ?? `turn-${turn}-${textOf(payload.role)}`;
}

function nextText(
  { cut }: StreamingTracker,
  key: string,
  held: string | undefined,
  payload: Payload,
): string {
  const text = textOf(payload.text) ?? "";
  const isCut = cut.delete(key);
  if (!payload.delta || !held) return text;
  return held + (isCut ? GAP : "") + text;
}

/** The chat goes over the queue's messages outside of any row, where a throw would cost it all. */
const readQueue = shapeReader({
  items: [{ clientMsgId: "text", text: "text", state: "text", attachments: [{}] }],
});

function changedQueue({ status, queue }: Payload): SessionQueue | undefined {
  const read = status === "queue_changed" ? readQueue(queue) : undefined;
  return isRecord(read) ? { ...read } : undefined;
}

function write(
  store: StreamingStore,
  sessionId: string,
  entry: StreamingEntry | undefined,
  queue: SessionQueue | undefined,
): void {
  const { bySession, queueBySession } = store.getState();
  const change: Partial<StreamingState> = {};
  if (entry !== bySession[sessionId]) {
    change.bySession = entry
      ? withKey(bySession, sessionId, entry)
      : withoutKey(bySession, sessionId);
  }
  if (queue && queue !== queueBySession[sessionId]) {
    change.queueBySession = withKey(queueBySession, sessionId, queue);
  }
  if (change.bySession || change.queueBySession) store.setState(change);
}
