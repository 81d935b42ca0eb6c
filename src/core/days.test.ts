/*
 * Tests the calendar functions with fixed instants. The expected values hold where local time is
 * +01:00 in winter and +02:00 in summer, because the functions read the device's zone.
 */
import { expect, test } from "vitest";
import { dateMsg, dayDifference, isSameDay, nextMidnight } from "./days";

/**
 * The offset in the text fixes the instant, whatever the zone of the device.
 */
const at = (text: string) => Date.parse(text);

test.each([
  ["minutes apart, over midnight", "2026-03-10T23:59:00+01:00", "2026-03-11T00:01:00+01:00", 1],
  ["nearly a day apart, same date", "2026-03-10T00:01:00+01:00", "2026-03-10T23:59:00+01:00", 0],
  ["a day of 23 hours between", "2026-03-29T00:00:00+01:00", "2026-03-30T00:00:00+02:00", 1],
  ["a day of 25 hours between", "2026-10-24T23:30:00+02:00", "2026-10-26T00:30:00+01:00", 2],
  ["a time to come", "2026-03-12T08:00:00+01:00", "2026-03-11T08:00:00+01:00", -1],
  ["over the new year", "2025-12-31T12:00:00+01:00", "2026-01-01T12:00:00+01:00", 1],
])("counts calendar days: %s", (_name, then, now, days) => {
  expect(dayDifference(at(then), at(now))).toBe(days);
  expect(isSameDay(at(then), at(now))).toBe(days === 0);
});

test("the next day begins at local midnight, also after a day of 25 hours", () => {
  // That day lasts 25 hours: adding 24 to 00:10 would give 23:10 on the same date.
  const now = at("2026-10-25T00:10:00+02:00");
  expect(nextMidnight(now)).toBe(at("2026-10-26T00:00:00+01:00"));
  expect(nextMidnight(at("2026-12-31T23:00:00+01:00"))).toBe(at("2027-01-01T00:00:00+01:00"));
});

test("a date is that of the device's zone", () => {
  // 23:30 UTC is 00:30 on the 5th at +01:00.
  expect(dateMsg(at("2026-03-04T23:30:00Z"))).toEqual({ zh: "3月5日", en: "Mar 5" });
});
