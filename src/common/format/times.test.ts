import { expect, test } from "vitest";
import { translatorFor } from "@/i18n/translator";
import { msgText } from "./keyedMsg";
import {
  clock,
  formatDate,
  formatMoment,
  formatTime,
  humanDuration,
  longDate,
  relativeTime,
  shortDate,
  timeText,
} from "./times";

const now = new Date(2026, 2, 10, 12).getTime();
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const en = translatorFor("en");
const zh = translatorFor("zh-CN");

test.each([
  [-5 * MINUTE, "now", "刚刚"],
  [HOUR - 1, "59m", "59 分钟"],
  [HOUR, "1h", "1 小时"],
  [47 * HOUR, "Yesterday", "昨天"],
  [48 * HOUR, "2d", "2 天"],
  [7 * 24 * HOUR, "Mar 3", "3月3日"],
  [90 * 24 * HOUR, "Dec 10, 2025", "2025年12月10日"],
])("%i ms ago reads “%s”", (ago, english, chinese) => {
  const msg = relativeTime(new Date(now - ago).toISOString(), now);
  expect([timeText(msg, now, en), timeText(msg, now, zh)]).toEqual([english, chinese]);
});

test("what is no time has no text", () => {
  for (const value of [undefined, "", "soon"]) {
    expect(timeText(relativeTime(value, now), now, en)).toBe("");
    expect([formatDate(value, now, en), formatTime(value)]).toEqual(["", ""]);
    expect([shortDate(value, en), longDate(value, zh)]).toEqual(["", ""]);
  }
});

test("a date without its year, and one that always has it", () => {
  expect([shortDate(now, en), shortDate(now, zh)]).toEqual(["Mar 10", "3月10日"]);
  expect([longDate(now, en), longDate(now, zh)]).toEqual(["Mar 10, 2026", "2026年3月10日"]);
});

test.each([
  [new Date(2026, 2, 10, 0, 5), "00:05"],
  [new Date(2026, 2, 9, 23, 55), "Mar 9 23:55"],
  [new Date(2025, 11, 31, 9, 0), "Dec 31, 2025 09:00"],
  [undefined, ""],
])("%s seen from March 10 is “%s”", (at, text) => {
  expect(formatMoment(at?.getTime(), new Date(2026, 2, 10, 12).getTime(), en)).toBe(text);
});

test("a time of day by the device's clocks, also for a zone that shows the same or isn't known", () => {
  const at = new Date(2026, 2, 10, 0, 5);
  expect([formatTime(at.getTime()), formatTime(at.getTime(), "Moon/Crater")]).toEqual([
    "00:05",
    "00:05",
  ]);
  expect(formatTime("2026-03-10T16:05:00Z", "Europe/Stockholm")).toBe("17:05");
});

test.each([
  ["Asia/Shanghai", "2026-03-06T23:59:59.500Z", "07:59 GMT+8"],
  ["UTC", "2026-03-06T00:00Z", "00:00 GMT+0"],
  ["Europe/London", "2026-03-29T00:59Z", "00:59 GMT+0"],
  ["Europe/London", "2026-03-29T01:00Z", "02:00 GMT+1"],
  ["America/St_Johns", "2026-12-31T12:00Z", "08:30 GMT-3:30"],
  ["Asia/Kathmandu", "2026-12-31T23:00Z", "04:45 GMT+5:45"],
  ["Pacific/Kiritimati", "2026-12-31T12:00Z", "02:00 GMT+14"],
  ["Pacific/Honolulu", "2026-01-01T05:00Z", "19:00 GMT-10"],
])("a time of day in %s says so: %s is %s", (zone, at, text) => {
  expect(formatTime(at, zone)).toBe(text);
});

test.each([
  [-3, "00:00", "0s", "0 秒"],
  [59.9, "00:59", "59s", "59 秒"],
  [6000, "100:00", "100m 0s", "100 分 0 秒"],
])("%d seconds", (seconds, onClock, english, chinese) => {
  const msg = humanDuration(seconds);
  expect([clock(seconds), msgText(msg, en), msgText(msg, zh)]).toEqual([onClock, english, chinese]);
});
