/*
 * Runs `followTimeZone` against a model of the engine's memory, where each return must ask about
 * an unfamiliar day.
 */
import { expect, test } from "vitest";
import { followTimeZone } from "./timeZone";

const DAY = 86_400_000;

test("at each return to the app an engine that remembers a hundred days looks at the phone's time zone", () => {
  let now = Date.UTC(2026, 4, 5);
  let known: number[] = [];
  let looks = 0;
  let change = (_state: string) => {};
  followTimeZone({
    appState: {
      onChange(listener) {
        change = listener;
        return () => {};
      },
    },
    now: () => now,
    askOffset(at) {
      if (known.every((day) => Math.abs(day - at) > 19 * DAY)) looks += 1;
      known = [...known, at].slice(-100);
    },
  });
  for (let returns = 1; returns <= 500; returns += 1) {
    // Time moves by 0 to 4 days, so consecutive questions lie 20 to 24 days apart, above the limit
    // of 19.
    now += (returns % 5) * DAY;
    change("background");
    change("active");
    expect(looks).toBe(returns);
  }
});
