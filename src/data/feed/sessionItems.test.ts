import { expect, test } from "vitest";
import type { Session } from "@/core/contract/session";
import { childrenIndex, sessionItems, stateOf, whoWaits } from "./sessionItems";

const session = (session_id: string, fields: Partial<Session> = {}): Session => ({
  session_id,
  state: "idle",
  last_activity_at: "2026-03-10T09:00:00Z",
  ...fields,
});
const child = (id: string, parent_session_id: string, fields: Partial<Session> = {}) =>
  session(id, { spawned: true, parent_session_id, ...fields });

const rows = (...sessions: Session[]) =>
  sessionItems(Object.fromEntries(sessions.map((each) => [each.session_id, each]))).map(
    ({ session: { session_id }, state }) => (state ? `${session_id} ${state}` : session_id),
  );

test.each<[string, Session[], string[]]>([
  [
    "a waiting descendant shows on the row of its listed ancestor",
    [session("a"), child("b", "a"), child("c", "b", { state: "paused" })],
    ["a needs"],
  ],
  [
    "a child whose parent is gone stands alone, and a hidden one speaks for nobody",
    [session("a", { state: "archived" }), child("b", "a", { state: "waiting" })],
    ["b needs"],
  ],
  [
    "a hidden session doesn’t pass on what its own children do",
    [
      session("a"),
      child("b", "a", { surface: "assistant" }),
      child("c", "b", { state: "running" }),
    ],
    ["c running", "a"],
  ],
  [
    "only spawned sessions are children",
    [session("a"), session("b", { parent_session_id: "a" })],
    ["b", "a"],
  ],
  ["sessions that name each other as parent end nothing", [child("a", "b"), child("b", "a")], []],
  [
    "background work runs in any state; a waiting child outweighs the own failure",
    [
      session("a", { state: "suspended", background_subagents: 2 }),
      session("b", { last_turn_outcome: "failed" }),
      session("c", { last_turn_outcome: "failed" }),
      child("d", "c", { state: "waiting", last_turn_outcome: "failed" }),
    ],
    ["c needs", "b failed", "a running"],
  ],
  [
    "pinned first, then the latest",
    [
      session("a", { pinned: true, last_activity_at: "2025-01-01T00:00:00Z" }),
      session("b", { last_activity_at: "2026-03-10T10:00:00Z" }),
      session("c", { last_activity_at: undefined }),
      session("d"),
    ],
    ["a", "b", "d", "c"],
  ],
])("%s", (_, sessions, wanted) => {
  expect(rows(...sessions)).toEqual(wanted);
});

test("a session without a row of its own has a state, too, and the row above it knows who waits", () => {
  const waiting = child("c", "b", { state: "waiting" });
  const gone = child("d", "a", { state: "deleted", background_subagents: 1 });
  const byId = { a: session("a"), b: child("b", "a"), c: waiting, d: gone };
  expect(["a", "b", "c", "d", "e"].map((id) => stateOf(id, byId))).toEqual([
    "needs",
    "needs",
    "needs",
    undefined,
    undefined,
  ]);
  expect(sessionItems(byId).map((item) => whoWaits(item, byId))).toEqual([waiting]);
});

test("descendants come with their own subtree before the next child", () => {
  const family = [child("b", "a"), child("d", "a"), child("c", "b")];
  expect(
    childrenIndex(family)
      .get("a")
      ?.map((each) => each.session_id),
  ).toEqual(["b", "c", "d"]);
});

test("what didn’t change stays the same object", () => {
  const byId = { a: session("a"), b: session("b"), c: child("c", "b") };
  const before = sessionItems(byId);
  const hidden = child("c", "b", { title: "Renamed" });
  expect(sessionItems({ ...byId, c: hidden }, before)).toBe(before);
  const after = sessionItems({ ...byId, c: { ...hidden, state: "waiting" } }, before);
  expect(after.map((item) => before.includes(item))).toEqual([false, true]);
});
