import { expect, test } from "vitest";
import type { Schedule } from "@/core/contract/schedule";
import { nextRunText } from "./nextRunText";

const AT = "2026-12-28T09:00:00Z";
const weekly = { enabled: true, cron: "0 18 * * 1", next_run_at: AT };

test.each<[Partial<Schedule>, "en" | "zh-CN", RegExp]>([
  [{ ...weekly, timezone: "Europe/Berlin" }, "en", /^12\/28, 10:00$/],
  [{ ...weekly, timezone: "Asia/Tokyo" }, "en", /^12\/28, 18:00 GMT\+9$/],
  [{ ...weekly, timezone: "Asia/Tokyo" }, "zh-CN", /^12\/28 18:00 GMT\+9$/],
  [{ ...weekly, timezone: "Nowhere/Land" }, "en", /^12\/2\d, \d\d:\d\d$/],
  [{ ...weekly, next_run_at: undefined }, "en", /^0 18 \* \* 1$/],
  // Its time has passed, or it is paused.
  [{ run_once_at: AT }, "en", /^12\/28, 10:00$/],
])("%j runs, in %s, at %s", (task, locale, text) => {
  expect(nextRunText({ task_id: "t1", ...task }, locale)).toMatch(text);
});
