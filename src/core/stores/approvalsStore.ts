/*
 * Keeps the approvals that wait for the user's answer, by id and as an ordered list of ids for
 * each session. `applyApprovalEvents` folds session events into a working copy, with
 * `approvalVoider` deciding what a status ends, and writes both maps together, or nothing if the
 * open ids are the same. Local notes and counts live beside them and are replaced as a whole by
 * their own setters. Updates without effect return the old state, so zustand notifies nobody.
 */
import { createStore, type StoreApi } from "zustand/vanilla";
import { IGNORE_THROWN, type OnThrown } from "../contained";
import { fieldsOf, textOf } from "../contract/outsideData";
import type { SessionEvent } from "../contract/session";
import { type Keyed, keyed, withKey, withoutKey } from "../keyed";
import { approvalParent, approvalVoider } from "./approvalRules";

export type PendingApproval = {
  approvalId: string;
  sessionId: string;
  /** The payload of the event that asked. */
  approval: Readonly<Record<string, unknown>>;
  requestedAt: string;
  seq: number;
  /** The user's answer is on its way. */
  answering?: boolean;
};

export type LocalApprovalNote = {
  id: string;
  /** The note belongs after this event. */
  afterSeq: number;
  msg: unknown;
};

export type ApprovalsState = {
  byId: Keyed<PendingApproval>;
  /** In the order asked; a session without open approvals has no key. */
  pendingBySession: Keyed<readonly string[]>;
  localNotesBySession?: Keyed<readonly LocalApprovalNote[]>;
  localPendingBySession?: Keyed<number>;
};

export type ApprovalsStore = StoreApi<ApprovalsState>;

/**
 * Shared constants, so that a selector gives the same array each time; a fresh `[]` would look
 * like a change to whoever compares by identity.
 */
const NO_IDS: readonly string[] = [];
const NO_NOTES: readonly LocalApprovalNote[] = [];

export function createApprovalsStore(): ApprovalsStore {
  return createStore<ApprovalsState>()(() => ({ byId: keyed(), pendingBySession: keyed() }));
}

/**
 * Folds events into the session's open approvals. Takes new events in order or the whole log over
 * again: what was resolved opens and closes once more, so just the open ones are left.
 */
export function applyApprovalEvents(
  store: ApprovalsStore,
  sessionId: string,
  events: readonly SessionEvent[],
  onThrown: OnThrown = IGNORE_THROWN,
): void {
  const { byId, pendingBySession } = store.getState();
  const before = pendingBySession[sessionId] ?? NO_IDS;
  // A Map keeps the order of insertion, which becomes the order asked: approvals held from before
  // come first, new ones after them.
  const open = new Map<string, PendingApproval>();
  for (const id of before) {
    const approval = byId[id];
    if (approval) open.set(id, approval);
  }
  for (const event of events) {
    // An event that throws is reported and skipped; those after it still count.
    try {
      applyEvent(open, sessionId, event);
    } catch (error) {
      onThrown(`approvals at event ${event.seq}`, error);
    }
  }

  const after = [...open.keys()];
  // Ids and their order are all that is compared. A replay that resolves the only open approval
  // and asks for it again thus leaves the held entry as it is, with its `answering` flag.
  if (after.length === before.length && after.every((id, at) => id === before[at])) return;
  // `byId` spans all sessions, so just this session's ids are taken out before the open ones go
  // in. The copy keeps the old state untouched for those who still hold it.
  const nextById = keyed(byId);
  for (const id of before) delete nextById[id];
  for (const [id, approval] of open) nextById[id] = approval;
  store.setState({
    byId: nextById,
    pendingBySession:
      after.length > 0
        ? withKey(pendingBySession, sessionId, after)
        : withoutKey(pendingBySession, sessionId),
  });
}

function applyEvent(
  open: Map<string, PendingApproval>,
  sessionId: string,
  event: SessionEvent,
): void {
  if (event.type !== "approval" && event.type !== "status") return;
  const payload = fieldsOf(event.payload);
  const approvalId = textOf(payload.approval_id);
  if (event.type === "approval") {
    // An approval that is already open keeps its first entry; replacing it would lose `answering`.
    if (!approvalId || open.has(approvalId)) return;
    open.set(approvalId, {
      approvalId,
      sessionId,
      approval: payload,
      requestedAt: event.created_at,
      seq: event.seq,
    });
  } else if (payload.status === "approval_resolved") {
    if (approvalId) open.delete(approvalId);
  } else {
    const ends = approvalVoider(payload);
    if (!ends) return;
    for (const [id, { seq, approval }] of open) {
      // A status ends just what was asked before it. Without the check on `seq`, replaying a
      // turn's end at 9 would close an approval asked at 10 that is already open. Deleting from a
      // Map while looping over it is allowed.
      if (seq < event.seq && ends(approvalParent(approval))) open.delete(id);
    }
  }
}

export function setApprovalAnswering(
  store: ApprovalsStore,
  approvalId: string,
  answering: boolean,
): void {
  store.setState((state) => {
    const approval = state.byId[approvalId];
    // A missing flag equals false, so setting false on a fresh approval is no change.
    if (!approval || (approval.answering ?? false) === answering) return state;
    return { byId: withKey(state.byId, approvalId, { ...approval, answering }) };
  });
}

/**
 * Local notes and counts of the session stay; they go when their setters are called without it.
 */
export function clearApprovals(store: ApprovalsStore, sessionId: string): void {
  store.setState((state) => {
    const pending = state.pendingBySession[sessionId];
    if (!pending) return state;
    const byId = keyed(state.byId);
    for (const id of pending) delete byId[id];
    return { byId, pendingBySession: withoutKey(state.pendingBySession, sessionId) };
  });
}

/**
 * `notes` is the full picture: a session that it leaves out, or gives an empty list, loses its
 * notes. A list equal to the one held is swapped for the old array, so selectors keep returning
 * the same reference.
 */
export function setLocalApprovalNotes(
  store: ApprovalsStore,
  notes: Readonly<Record<string, readonly LocalApprovalNote[]>>,
): void {
  store.setState((state) => {
    const held = state.localNotesBySession ?? keyed();
    const next = keyed<readonly LocalApprovalNote[]>();
    for (const [sessionId, list] of Object.entries(notes)) {
      const before = held[sessionId];
      if (list.length > 0) next[sessionId] = before && sameNotes(before, list) ? before : list;
    }
    return sameValues(held, next) ? state : { localNotesBySession: next };
  });
}

export function setLocalPendingCounts(
  store: ApprovalsStore,
  counts: Readonly<Record<string, number>>,
): void {
  store.setState((state) => {
    const next = keyed<number>();
    // Zero and negative counts get no key, so a session that falls from 1 to 0 vanishes from the
    // map.
    for (const [sessionId, count] of Object.entries(counts)) if (count > 0) next[sessionId] = count;
    return sameValues(state.localPendingBySession ?? keyed(), next)
      ? state
      : { localPendingBySession: next };
  });
}

function sameNotes(a: readonly LocalApprovalNote[], b: readonly LocalApprovalNote[]): boolean {
  return (
    a.length === b.length &&
    a.every((note, at) => {
      const other = b[at];
      // `msg` is compared by identity: a rebuilt message with the same content counts as a change.
      return note.id === other?.id && note.afterSeq === other.afterSeq && note.msg === other.msg;
    })
  );
}

/**
 * Checking the keys of `b` is enough, as the equal number of keys reveals one that just `a` has.
 */
function sameValues<T>(a: Keyed<T>, b: Keyed<T>): boolean {
  const keys = Object.keys(b);
  return keys.length === Object.keys(a).length && keys.every((key) => a[key] === b[key]);
}

export const selectPendingApprovalIds = (sessionId: string) => (state: ApprovalsState) =>
  state.pendingBySession[sessionId] ?? NO_IDS;

export const selectHasPendingApproval = (sessionId: string) => (state: ApprovalsState) =>
  (state.pendingBySession[sessionId] ?? NO_IDS).length > 0;

export const selectHasLocalPending = (sessionId: string) => (state: ApprovalsState) =>
  (state.localPendingBySession?.[sessionId] ?? 0) > 0;

export const selectLocalNotes = (sessionId: string) => (state: ApprovalsState) =>
  state.localNotesBySession?.[sessionId] ?? NO_NOTES;
