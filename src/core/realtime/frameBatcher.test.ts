/*
 * Runs a FrameBatcher on a test clock that each case advances by hand, and compares the batches it
 * hands over, and those lost to a throwing flush, with what was pushed.
 */
import { createClock } from "@testing/clock";
import { expect, it } from "vitest";
import { FrameBatcher } from "./frameBatcher";

function setUp(flush?: (items: number[]) => void) {
  const clock = createClock();
  const batches: number[][] = [];
  const lost: number[][] = [];
  const batcher = new FrameBatcher<number>(
    clock.scheduler,
    (items) => {
      // Recorded before `flush` runs, so a batch whose flush throws shows up both here and in
      // `lost`.
      batches.push(items);
      flush?.(items);
    },
    { onError: (_, items) => lost.push(items) },
  );
  return { clock, batches, lost, batcher };
}

it("hands over what one frame collected as one batch, and what comes meanwhile with the next", async () => {
  const { clock, batches, batcher } = setUp((items) => {
    // Just the first batch holds 1, so the push isn't repeated and nothing is left pending after
    // the second.
    if (items.includes(1)) batcher.push(4);
  });
  for (const item of [1, 2, 3]) batcher.push(item);
  await clock.advance(16);
  expect(batches).toEqual([[1, 2, 3]]);
  await clock.advance(16);
  expect(batches).toEqual([[1, 2, 3], [4]]);
  expect(clock.pending()).toBe(0);
});

it("flushes without frames too, a second after the first item", async () => {
  const clock = createClock();
  const batches: number[][] = [];
  const scheduler = { ...clock.scheduler, frame: () => 0, cancelFrame: () => {} };
  const batcher = new FrameBatcher<number>(scheduler, (items) => batches.push(items));
  batcher.push(1);
  // The second push doesn't restart the waiting timer: 900 + 99 = 999 ms brings nothing, and one
  // more reaches the default 1000 counted from the first push.
  await clock.advance(900);
  batcher.push(2);
  await clock.advance(99);
  expect(batches).toEqual([]);
  await clock.advance(1);
  expect(batches).toEqual([[1, 2]]);
});

it("reports the batch that a failing flush lost, and goes on", async () => {
  const { clock, batches, lost, batcher } = setUp((items) => {
    if (items.includes(1)) throw new Error("no room");
  });
  batcher.push(1);
  batcher.flushNow();
  batcher.push(2);
  await clock.advance(16);
  expect(lost).toEqual([[1]]);
  expect(batches).toEqual([[1], [2]]);
});

it("forgets everything when disposed", async () => {
  const { clock, batches, batcher } = setUp();
  batcher.push(1);
  batcher.dispose();
  batcher.push(2);
  batcher.flushNow();
  // Longer than both a frame and the default delay of 1000 ms, so a timer that outlived `dispose`
  // would have fired.
  await clock.advance(2000);
  expect(batches).toEqual([]);
  expect(clock.pending()).toBe(0);
});
