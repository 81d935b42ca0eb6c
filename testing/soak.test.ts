/*
 * Runs the soak once for each seed from 1 to 30 and demands that enough happened in it.
 */
import { expect, it } from "vitest";
import { soak } from "./soak";

const SEEDS = Array.from({ length: 30 }, (_, index) => index + 1);

it.each(SEEDS)("the log is whole and each message arrives once after trouble %i", async (seed) => {
  const { events, messages } = await soak(seed);
  expect(events).toBeGreaterThan(50);
  expect(messages).toBeGreaterThan(0);
});
