import { expect, test } from "vitest";
import { type TimerEvent, timerEventMsg, timerEventTone, timerTriggerMsg } from "./timerEvent";

test.each<[TimerEvent, string, string]>([
  [{ action: "skipped" }, "定时「Daily」本次已跳过：—", "Timer “Daily” skipped this run: —"],
  [
    { action: "skipped", reason: "rain" },
    "定时「Daily」本次已跳过：rain",
    "Timer “Daily” skipped this run: rain",
  ],
  [{ action: "cancelled", reason: "" }, "定时「Daily」已停用", "Timer “Daily” was turned off"],
  [
    { action: "cancelled", reason: "user" },
    "定时「Daily」已停用：你已停用",
    "Timer “Daily” was turned off: Turned off by you",
  ],
  [
    { action: "expiring", expires_at: "2026-03-05T23:05:00Z" },
    "定时「Daily」即将到期（3/6 00:05），续期后再延 7 天",
    "Timer “Daily” expires soon (3/6, 00:05). Renew it to extend by 7 days",
  ],
  [
    { action: "failed", reason: "toString" },
    "定时任务「Daily」这次没能执行：排队超时已移出；之后到点照常触发",
    "Timer “Daily” didn’t run this time: it timed out in the queue and was removed. It will still fire at the next scheduled time",
  ],
  [{ action: "moved" }, "定时「Daily」有变化", "Timer “Daily” changed"],
])("words %j", (event, zh, en) => {
  expect(timerEventMsg({ name: "Daily", ...event })).toEqual({ zh, en });
});

test("a timer without a name is still named", () => {
  expect(timerTriggerMsg()).toEqual({
    zh: "定时触发 · 会话定时",
    en: "Timer fired · Session timer",
  });
  expect(timerEventMsg({ action: "created" }).en).toBe("Created timer “Session timer”");
});

test("whatever keeps a timer from running is a warning", () => {
  const warnings = [
    "created",
    "skipped",
    "expiring",
    "expired",
    "failed",
    "cancelled",
    "moved",
  ].filter((action) => timerEventTone({ action }) === "warning");
  expect(warnings).toEqual(["skipped", "expiring", "expired", "failed"]);
});
