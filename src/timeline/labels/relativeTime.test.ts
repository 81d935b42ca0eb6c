/*
 * Checks the edges between the steps of relative time and between calendar days, against fixed
 * moments instead of the real clock.
 */
import { expect, test } from "vitest";
import { agoMsg, dayGroupMsg } from "./relativeTime";

const NOW = Date.parse("2026-03-12T12:00:00+01:00");
/**
 * Negative seconds give a time in the future.
 */
const ago = (seconds: number) => agoMsg(new Date(NOW - seconds * 1000).toISOString(), NOW);

test.each([
  [29.4, "刚刚", "Just now"],
  [-3600, "刚刚", "Just now"],
  [59.5, "1 分钟前", "1 min ago"],
  [2 * 3600 + 59 * 60, "2 小时前", "2 hr ago"],
  [6 * 86400 + 23 * 3600, "6 天前", "6d ago"],
  [7 * 86400, "3月5日", "Mar 5"],
])("%d seconds ago", (seconds, zh, en) => {
  // 59.5 seconds round to 60 and so already read as one minute, while 6 days and 23 hours still
  // round down to 6.
  expect(ago(seconds)).toEqual({ zh, en });
});

test("no time, no text", () => {
  expect(agoMsg(undefined, NOW)).toEqual({ zh: "", en: "" });
});

// These headings depend on the calendar's time zone: 00:01 at +01:00 on the 11th is still the 10th
// in UTC.
test.each([
  ["2026-03-12T23:59:00+01:00", "2026-03-12T12:00:00+01:00", "Today"],
  ["2026-03-11T00:01:00+01:00", "2026-03-12T23:59:00+01:00", "Yesterday"],
  ["2026-03-10T23:59:00+01:00", "2026-03-12T00:01:00+01:00", "Mar 10"],
  // Clocks go back on the 25th, which has 25 hours.
  ["2026-10-24T12:00:00+02:00", "2026-10-25T12:00:00+01:00", "Yesterday"],
  ["2026-10-25T00:30:00+02:00", "2026-10-26T12:00:00+01:00", "Yesterday"],
  ["soon", "2026-03-12T12:00:00+01:00", "Earlier"],
])("%s, seen at %s, is under %s", (time, now, en) => {
  expect(dayGroupMsg(time, Date.parse(now)).en).toBe(en);
});
