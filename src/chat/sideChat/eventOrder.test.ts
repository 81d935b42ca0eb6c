/*
 * Checks how side chat events are sorted against a cursor: which are taken, which are dropped and
 * which reveal a gap. It also covers how the cursor moves on and how a raw payload becomes an
 * event.
 */
import { expect, test } from "vitest";
import type { SideChatEvent } from "@/core/contract/sideChat";
import { advance, classifyEvent, readEvent, type SideChatCursor } from "./eventOrder";

/**
 * Event 2 of attempt 1 came last, so in the table seq 3 is the next, 2 is a repeat, and 5 leaves
 * out 3 and 4.
 */
const cursor: SideChatCursor = { turn_id: "t", attempt: 1, last_seq: 2, finished: false };

const event = (attempt: number, seq: number, fields: Partial<SideChatEvent> = {}) => ({
  side_chat_id: "s",
  turn_id: "t",
  kind: "delta",
  attempt,
  seq,
  ...fields,
});

test.each([
  ["the next one", cursor, event(1, 3), "accept"],
  ["one that came already", cursor, event(1, 2), "drop"],
  ["one after a gap", cursor, event(1, 5), "resync"],
  ["one of another turn", cursor, event(1, 3, { turn_id: "u" }), "drop"],
  ["one of an earlier attempt", { ...cursor, attempt: 2 }, event(1, 3), "drop"],
  ["the first of the next attempt", { ...cursor, finished: true }, event(2, 0), "accept"],
  ["a later one of the next attempt", cursor, event(2, 3), "resync"],
  ["one after the end", { ...cursor, finished: true }, event(1, 3), "drop"],
  ["one before the question was taken", undefined, event(1, 0), "drop"],
])("%s: %#", (_case, at, next, verdict) => {
  expect(classifyEvent(at, next)).toBe(verdict);
});

test("the cursor goes on with what was taken, and begins anew with an attempt", () => {
  // The cursor jumps to 5 in spite of the gap, so events 3 and 4 would be dropped if they came
  // now.
  expect(advance(cursor, event(1, 5, { kind: "completed" }))).toEqual({
    ...cursor,
    last_seq: 5,
    finished: true,
  });
  expect(advance({ ...cursor, finished: true }, event(2, 0))).toEqual({
    ...cursor,
    attempt: 2,
    last_seq: 0,
  });
});

test("an event whose place in the turn can't be read is none, and a place that it leaves out is the first", () => {
  // A string isn't converted to a number: the event is refused as a whole.
  expect(readEvent({ turn_id: "t", attempt: 1, seq: "2" })).toBeUndefined();
  expect(readEvent({ turn_id: "t" })).toEqual({ turn_id: "t", attempt: 0, seq: 0 });
});
