/*
 * Checks when a session record may replace the one held, under two rules: `putFetchedSessions` for
 * fetched lists and `isStaleSessionSnapshot` for live snapshots. One table gives the expected
 * answer of both for the same pair.
 */
import { expect, test } from "vitest";
import type { Session } from "../contract/session";
import { isStaleSessionSnapshot, putFetchedSessions } from "./fetchedSessions";
import { createSessionsStore } from "./sessionsStore";

const EARLY = "2026-03-02T09:00:00Z";
const LATE = "2026-03-02T09:00:01Z";

// The rules part at equal revisions: a fetched record is taken, a live one is stale. A higher
// `control_epoch` wins even though `last_seq` falls from 90 to 10, while within one epoch a lower
// `last_seq` loses despite a later `updated_at`. A time that can't be parsed doesn't block the
// record.
test.each<{ held: Partial<Session>; next: Partial<Session>; fetched: boolean; live: boolean }>([
  { held: { revision: 4 }, next: { revision: 5 }, fetched: true, live: true },
  { held: { revision: 5 }, next: { revision: 5 }, fetched: true, live: false },
  { held: { revision: 5 }, next: { revision: 4, last_seq: 99 }, fetched: false, live: false },
  {
    held: { revision: 5, control_epoch: 1, last_seq: 90 },
    next: { control_epoch: 2, last_seq: 10 },
    fetched: true,
    live: true,
  },
  {
    held: { control_epoch: 2, last_seq: 9 },
    next: { control_epoch: 2, last_seq: 8, updated_at: LATE },
    fetched: false,
    live: false,
  },
  { held: { updated_at: LATE }, next: { updated_at: EARLY }, fetched: false, live: false },
  { held: { updated_at: LATE }, next: { updated_at: LATE }, fetched: true, live: true },
  { held: { updated_at: LATE }, next: { updated_at: "soon" }, fetched: true, live: true },
  { held: { last_seq: 9 }, next: {}, fetched: true, live: true },
])("$next over $held: fetched $fetched, live $live", (row) => {
  const held: Session = { session_id: "s", state: "idle", ...row.held };
  const next: Session = { session_id: "s", state: "running", ...row.next };
  const store = createSessionsStore();
  store.getState().upsertSessions([held]);
  putFetchedSessions(store, [next, { session_id: "other", state: "idle" }]);
  // `toBe` tells the two apart by identity, so a merged copy would fail.
  expect(store.getState().byId.s).toBe(row.fetched ? next : held);
  expect(store.getState().ids).toEqual(["s", "other"]);
  expect(isStaleSessionSnapshot(held, next)).toBe(!row.live);
});

test("a listed record without an id is left out", () => {
  const store = createSessionsStore();
  // `JSON.parse` returns `any`, which lets a record without its required id past the type check.
  putFetchedSessions(store, JSON.parse('[{ "state": "idle" }, { "session_id": "s" }]'));
  expect(store.getState().ids).toEqual(["s"]);
});
