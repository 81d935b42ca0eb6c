import { expect, test } from "vitest";
import { meteringLevel, sampleLevel, volumeLevel } from "./levels";

test("every measure of loudness becomes a level between its floor and 1", () => {
  const ofSamples = [[], [0, 0], [0.001], [0.1, -0.1], [1, -1]].map((samples) =>
    sampleLevel(Float32Array.from(samples)).toFixed(2),
  );
  expect(ofSamples).toEqual(["0.00", "0.00", "0.00", "0.75", "1.00"]);
  expect([Number.NaN, -2, 4, 12].map(volumeLevel)).toEqual([0, 0, 0.4, 1]);
  expect([undefined, -Infinity, -160, -30, 3].map(meteringLevel)).toEqual([
    0.08, 0.08, 0.08, 0.5, 1,
  ]);
});
