import { createStore, type StoreApi } from "zustand/vanilla";
import type { SessionEvent } from "../contract/session";
import { hasSeq } from "../hasSeq";
import { type Keyed, keyed, withKey, withoutKey } from "../keyed";
import { ordered } from "../ordered";

/** How much of a session's history is loaded, when it was read from its end. */
export type HistoryWindow = {
  minSeq: number | null;
  hasMoreBefore: boolean;
  cutMidTurn: boolean;
};

/** Both ends belong to the range. */
type SeqRange = readonly [from: number, to: number];

export type SessionEventLog = {
  /**
   * Grows in place, since copying it for each live event of a long session would cost half a frame.
   * To see whether the log changed, compare the log itself.
   */
  bySeq: Map<number, SessionEvent>;
  maxSeq: number;
  /** The numbers below `maxSeq` whose events haven't come yet, ascending. */
  gaps: readonly SeqRange[];
  window?: HistoryWindow;
};

export type EventsState = { bySession: Keyed<SessionEventLog> };

export type EventsStore = StoreApi<EventsState>;

export function createEventsStore(): EventsStore {
  return createStore<EventsState>()(() => ({ bySession: keyed() }));
}

/** Adds what the log doesn't hold yet, in one write, and returns just that, in order. */
export function appendEvents(
  store: EventsStore,
  sessionId: string,
  events: readonly SessionEvent[],
): SessionEvent[] {
  const log = store.getState().bySession[sessionId] ?? emptyLog();
  const fresh = new Map<number, SessionEvent>();
  for (const event of events) {
    if (!hasSeq(event)) continue;
    if (!log.bySeq.has(event.seq) && !fresh.has(event.seq)) fresh.set(event.seq, event);
  }
  if (fresh.size === 0) return [];

  const added = [...fresh.values()].sort(ascending);
  let { maxSeq, gaps } = log;
  // What lies before a loaded window was never asked for, so it isn't missing.
  let reached = maxSeq === 0 && log.window?.minSeq ? log.window.minSeq - 1 : maxSeq;
  for (const event of added) {
    const { seq } = event;
    log.bySeq.set(seq, event);
    if (seq > maxSeq) {
      if (seq > reached + 1) gaps = [...gaps, [reached + 1, seq - 1]];
      maxSeq = seq;
      reached = seq;
    } else {
      gaps = fillGap(gaps, seq);
    }
  }
  putLog(store, sessionId, { ...log, maxSeq, gaps });
  return added;
}

/**
 * The events that were added at the end of any log between two states of the store. Those that a log began
 * with don't count: they are its history.
 */
export function* eventsSince(now: EventsState, before: EventsState): Generator<SessionEvent> {
  for (const [sessionId, { bySeq, maxSeq }] of Object.entries(now.bySession)) {
    const known = before.bySession[sessionId]?.maxSeq || maxSeq;
    for (let seq = known + 1; seq <= maxSeq; seq += 1) {
      const event = bySeq.get(seq);
      if (event) yield event;
    }
  }
}

export function setEventsWindow(
  store: EventsStore,
  sessionId: string,
  window: HistoryWindow,
): void {
  const log = store.getState().bySession[sessionId];
  const held = log?.window;
  if (
    held?.minSeq === window.minSeq &&
    held.hasMoreBefore === window.hasMoreBefore &&
    held.cutMidTurn === window.cutMidTurn
  ) {
    return;
  }
  putLog(store, sessionId, { ...(log ?? emptyLog()), window: { ...window } });
}

export function clearEvents(store: EventsStore, sessionId: string): void {
  store.setState((state) =>
    state.bySession[sessionId] ? { bySession: withoutKey(state.bySession, sessionId) } : state,
  );
}

/** A new list each time. */
export function sortedEvents(log: SessionEventLog | undefined): SessionEvent[] {
  return log ? ordered(log.bySeq.values(), ascending) : [];
}

export const selectEventsWindow = (sessionId: string) => (state: EventsState) =>
  state.bySession[sessionId]?.window;

function emptyLog(): SessionEventLog {
  return { bySeq: new Map(), maxSeq: 0, gaps: [] };
}

function putLog(store: EventsStore, sessionId: string, log: SessionEventLog): void {
  store.setState((state) => ({ bySession: withKey(state.bySession, sessionId, log) }));
}

function fillGap(gaps: readonly SeqRange[], seq: number): readonly SeqRange[] {
  const at = gaps.findIndex(([from, to]) => from <= seq && seq <= to);
  const gap = gaps[at];
  if (!gap) return gaps;
  const [from, to] = gap;
  const rest: SeqRange[] = [];
  if (from < seq) rest.push([from, seq - 1]);
  if (seq < to) rest.push([seq + 1, to]);
  return [...gaps.slice(0, at), ...rest, ...gaps.slice(at + 1)];
}

function ascending(a: SessionEvent, b: SessionEvent): number {
  return a.seq - b.seq;
}
