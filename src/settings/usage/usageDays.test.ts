import { expect, test } from "vitest";
import { chartStart, parseYmd, queryWindows, rangeDays, rfc3339Local, ymd } from "./usageDays";

// The tests' zone changes its clocks on 2026-03-29.
const APRIL_1 = Date.UTC(2026, 3, 1, 16);
const HOUR = 60 * 60_000;

test("a range ends with today, and a day without its 24 hours counts as one", () => {
  const { start, end } = rangeDays(7, APRIL_1);
  expect([start, end].map(rfc3339Local)).toEqual([
    "2026-03-26T00:00:00+01:00",
    "2026-04-02T00:00:00+02:00",
  ]);
  expect(end - start).toBe((7 * 24 - 1) * HOUR);
});

test("whatever is longer than the service counts is cut at a midnight", () => {
  expect(queryWindows(parseYmd("2026-01-01"), parseYmd("2027-02-05"))).toEqual([
    { from: "2026-01-01T00:00:00+01:00", to: "2027-01-02T00:00:00+01:00" },
    { from: "2027-01-02T00:00:00+01:00", to: "2027-02-05T00:00:00+01:00" },
  ]);
  const year = rangeDays(365, APRIL_1);
  expect(queryWindows(year.start, year.end)).toHaveLength(1);
  expect(queryWindows(year.end, year.end)).toEqual([]);
});

test.each([
  ["2026-02-20T23:30:00Z", "2026-02-21"],
  ["2025-01-01T00:00:00Z", "2026-01-01"],
  ["soon", "2026-01-01"],
  [undefined, "2026-01-01"],
])("a first usage at %s lets the chart begin on %s", (firstAt, day) => {
  expect(ymd(chartStart(parseYmd("2026-01-01"), firstAt))).toBe(day);
});
