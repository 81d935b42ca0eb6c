import { expect, test } from "vitest";
import { nextRunText } from "./nextRunText";

test.each([
  ["Asia/Tokyo", "en", /^12\/28, 18:00$/],
  ["Asia/Tokyo", "zh-CN", /^12\/28 18:00$/],
  ["Nowhere/Land", "en", /^12\/2\d, \d\d:\d\d$/],
] as const)("a task in %s runs next at, in %s, %s", (timezone, locale, text) => {
  const task = { next_run_at: "2026-12-28T09:00:00Z", timezone, cron: "0 18 * * 1" };
  expect(nextRunText(task, locale)).toMatch(text);
});
