/*
 * Checks the plain functions behind the home screen's figures with fixed input: usage totals and
 * vendor marks, ring geometry, weekly counts with their line, and the bounds of a day.
 */
import { expect, test } from "vitest";
import { weeklyCounts } from "./commitActivity";
import { sparkPath } from "./sparkPath";
import { todayRange, usageMarks, usageToday } from "./usageReport";
import { ringPick, ringSegments, turnOf } from "./usageRing";

const use = (key: string, input_tokens: number) => ({ key, input_tokens });

test("two models by name, the rest together, and the vendors by what they did", () => {
  const report = {
    buckets: [
      use("acme/claude-3", 60),
      use("gpt-6", 300),
      use("none", 0),
      // The service doesn't always know the model.
      { ...use("", 600), key: undefined },
      use("anthropic/sonnet", 40),
    ],
  };
  // The bucket with 0 is dropped, which leaves 4 models and a sum of 1000. "Other" is (60 + 40) /
  // 1000.
  expect(usageToday(report)).toEqual({
    tokens: 1000,
    models: 4,
    mix: [
      { label: "Unknown", share: 0.6 },
      { label: "gpt-6", share: 0.3 },
      { label: "Other", share: 0.1 },
    ],
  });
  // The two small buckets make 100 under one mark, behind 300; the nameless 600 has none.
  expect(usageMarks(report)).toEqual(["pv-openai", "pv-anthropic"]);
  const unnamed = { buckets: [use("a", 0)], total: { output_tokens: 50 } };
  expect(usageToday(unnamed)).toEqual({ tokens: 50, models: 0, mix: [] });
});

test("the ring: a lone share closes it, and a touch finds its segment", () => {
  expect(ringSegments([1], 10)).toEqual([{ index: 0, length: 20 * Math.PI, offset: 40 * Math.PI }]);
  expect(ringSegments([0.5, 0.5], 10)[1]?.length).toBeCloseTo(10 * Math.PI - 3);
  // Turn 0.9 lies past the last end, 0.8, and falls back to segment 0.
  expect([0.2, 0.7, 0.9].map((turn) => ringPick(turn, [0.5, 0.3]))).toEqual([0, 1, 0]);
  expect([turnOf(0, -1), turnOf(1, 0), turnOf(0, 1), turnOf(-1, 0)]).toEqual([0, 0.25, 0.5, 0.75]);
});

test("the line of a project’s weeks", () => {
  const now = Date.parse("2026-03-10T12:00:00Z");
  const daysAgo = (days: number) => new Date(now - days * 86_400_000).toISOString();
  const times = [0, 6.9, 7, 83.9, 84, -1].map(daysAgo);
  // Days 0 and 6.9 share the last slot, and 83.9 gets the first. Day 84 would be slot -1 and is
  // left out.
  expect(weeklyCounts([...times, "soon"], now)).toEqual([1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 2]);
  expect(sparkPath([0, 4], 100, 25)).toEqual({
    d: "M0,23 C50,23 50,3 100,3",
    end: { x: 100, y: 3 },
  });
  expect(sparkPath([7], 110, 25).end).toEqual({ x: 110, y: 23 });
});

test("the day on which clocks change is whole", () => {
  // Holds where the device's zone goes from UTC+2 to UTC+1, a day of 25 hours.
  expect(todayRange(Date.parse("2026-10-25T12:00:00Z"))).toEqual({
    from: "2026-10-24T22:00:00.000Z",
    to: "2026-10-25T23:00:00.000Z",
  });
});
