/*
 * Plays replies to a `ServiceClock` whose device time is shifted by a fixed offset, and checks the
 * correction after each one. Dates that can't be parsed must leave it at zero.
 */
import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import { ServiceClock } from "./serviceClock";

const MINUTES = 60_000;

/** The device's clock is off by so much, and each reply takes so long; then the times to add. */
test.each<[string, offMs: number, tookMs: readonly number[], added: readonly number[]]>([
  ["right", 0, [0, 900], [0, 0]],
  ["a little off", 1200, [200], [0]],
  ["three minutes ahead", 3 * MINUTES, [200, 900, 1800], [-180, -180, -180]],
  ["behind", -3 * MINUTES, [200], [180]],
  ["ahead on a slow line", 3 * MINUTES, [5000, 200], [0, -180]],
])("a device whose clock is %s", async (_case, offMs, tookMs, added) => {
  const { wall, advance } = createClock();
  const now = () => wall() + offMs;
  const clock = new ServiceClock(now);
  const seconds = [];
  for (const took of tookMs) {
    const askedAt = now();
    await advance(took / 2);
    // A UTC string has no milliseconds, so the date lies up to a second early; `hear` adds 500 to
    // land in the middle. The 5000 ms reply is over the tolerance and teaches nothing, hence the 0
    // before -180.
    const date = new Date(wall()).toUTCString();
    await advance(took / 2);
    clock.hear(date, askedAt);
    seconds.push(Math.round(clock.store.getState().aheadMs / 1000));
  }
  // Adding 0 turns -0 into 0, as `toEqual` tells the two apart.
  expect(seconds.map((each) => each + 0)).toEqual(added);
});

test.each([undefined, "", "yesterday", "Sun, 27 Foo 2026 10:00:00 GMT"])(
  "the date %s changes nothing",
  (date) => {
    const clock = new ServiceClock();
    clock.hear(date, Date.now());
    expect(clock.store.getState().aheadMs).toBe(0);
  },
);
