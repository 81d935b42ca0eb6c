import { createStore, type StoreApi } from "zustand/vanilla";
import type { QueuedMessage } from "../contract/session";
import { type Keyed, keyed, withKey, withoutKey } from "../keyed";

export type StreamingAnswer = {
  messageId: string;
  /** All that has come so far. */
  text: string;
  /** The tool call of the subagent that answers. */
  parent?: string;
};

export type StreamingThinking = {
  messageId: string;
  text: string;
  /** Wall-clock milliseconds. */
  startedAt: number;
  ended?: boolean;
  durationMs?: number;
  summaryOnly?: boolean;
  parent?: string;
};

/** What the agent is writing and the log doesn't hold yet. */
export type StreamingEntry = {
  turnId: string;
  answers: Keyed<StreamingAnswer>;
  thinking: Keyed<StreamingThinking>;
  /** Keys of both, each once, in the order in which they began. */
  order: readonly string[];
  toolProgress?: Keyed<unknown>;
};

export type StreamingState = {
  bySession: Keyed<StreamingEntry>;
  /** The session's queued messages as the service last told them. */
  queueBySession: Keyed<SessionQueue>;
};

export type SessionQueue = { readonly items?: readonly QueuedMessage[] };

export type StreamingStore = StoreApi<StreamingState>;

const NO_KEYS: readonly string[] = [];

export function createStreamingStore(): StreamingStore {
  return createStore<StreamingState>()(() => ({ bySession: keyed(), queueBySession: keyed() }));
}

export function clearStreaming(store: StreamingStore, sessionId: string): void {
  store.setState((state) =>
    state.bySession[sessionId] || state.queueBySession[sessionId]
      ? {
          bySession: withoutKey(state.bySession, sessionId),
          queueBySession: withoutKey(state.queueBySession, sessionId),
        }
      : state,
  );
}

export const selectStreaming = (sessionId: string) => (state: StreamingState) =>
  state.bySession[sessionId];

export const selectStreamingAnswer = (sessionId: string, key: string) => (state: StreamingState) =>
  state.bySession[sessionId]?.answers[key];

export const selectStreamingThinking =
  (sessionId: string, messageId: string) => (state: StreamingState) =>
    state.bySession[sessionId]?.thinking[messageId];

export const selectStreamingOrder = (sessionId: string) => (state: StreamingState) =>
  state.bySession[sessionId]?.order ?? NO_KEYS;

export const selectQueue = (sessionId: string) => (state: StreamingState) =>
  state.queueBySession[sessionId];

export function setQueue(store: StreamingStore, sessionId: string, queue: SessionQueue): void {
  store.setState(({ queueBySession }) => ({
    queueBySession: withKey(queueBySession, sessionId, queue),
  }));
}

/** For a message that the service has just taken into the queue, whose report may be yet to come. */
export function addToQueue(store: StreamingStore, sessionId: string, message: QueuedMessage): void {
  const { items = [] } = selectQueue(sessionId)(store.getState()) ?? {};
  if (items.some(({ clientMsgId }) => clientMsgId === message.clientMsgId)) return;
  setQueue(store, sessionId, { items: [...items, message] });
}
