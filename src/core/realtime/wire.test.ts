/*
 * Checks that `toSessionEvent` fills in a missing time and drops `stream`; `toStrictEqual` also
 * fails on a key that holds undefined, which `toEqual` would let pass.
 */
import { expect, it } from "vitest";
import { toSessionEvent } from "./wire";

it("gives a live event the time of its arrival if it has none, and no field that it lacks", () => {
  const event = {
    session_id: "s1",
    seq: 3,
    type: "message",
    payload: { text: "Hi" },
    run_id: "r1",
  };
  expect(toSessionEvent({ stream: "persistent", ...event }, () => 0)).toStrictEqual({
    ...event,
    created_at: "1970-01-01T00:00:00.000Z",
  });
});
