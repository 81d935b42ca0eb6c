/*
 * Checks the order of the session list and the time it goes by, including sessions whose time is
 * missing or unreadable.
 */
import { expect, test } from "vitest";
import { bySessionOrder, sessionActivity } from "./sessionOrder";

const session = (session_id: string, last_activity_at?: string, more = {}) => ({
  session_id,
  state: "idle",
  last_activity_at,
  ...more,
});

test("pinned sessions lead, then the latest; equal times go by id, unknown ones last", () => {
  const sorted = [
    session("s_none"),
    session("s_a", "2026-03-05T09:00:00Z"),
    session("s_b", "2026-03-05T17:00:00+08:00"),
    session("s_new", "", { created_at: "2026-03-05T10:00:00Z" }),
    session("s_pin", "2025-01-01T00:00:00Z", { pinned: true }),
    session("s_odd", "soon"),
  ].sort(bySessionOrder);
  // s_a and s_b name the same instant in different zones, so the higher id leads. s_odd and s_none
  // both count as infinitely old and are ordered by id too.
  expect(sorted.map((each) => each.session_id)).toEqual([
    "s_pin",
    "s_new",
    "s_b",
    "s_a",
    "s_odd",
    "s_none",
  ]);
});

test("a session without activity goes by its creation", () => {
  // An empty activity time counts as missing, and the text comes back unparsed.
  expect(sessionActivity(session("s", "", { created_at: "then" }))).toBe("then");
  expect(sessionActivity(session("s"))).toBe("");
});
