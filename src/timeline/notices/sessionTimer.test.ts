import { expect, test } from "vitest";
import type { Schedule } from "@/core/contract/schedule";
import { createTimerRequest, renewTimerRequest, timerBusyPolicy, timerState } from "./sessionTimer";

const NOW = Date.parse("2026-03-05T10:00:00Z");
/** With a field that this client doesn't know. */
const spec = { prompt: "go", model: "m" };
const timer: Schedule = {
  task_id: "t",
  cron: "0 9 * * *",
  enabled: true,
  spec,
};

test.each<[Partial<Schedule>, string]>([
  [{}, "active"],
  [{ expires_at: "2026-03-06T10:00:01Z" }, "active"],
  [{ expires_at: "2026-03-06T10:00:00Z" }, "expiring"],
  [{ expires_at: "2026-03-05T10:00:00Z", enabled: false }, "expired"],
  [{ enabled: false }, "off"],
  [
    { cron: undefined, run_once_at: "2026-03-05T11:00:00Z", expires_at: "2026-03-01T00:00:00Z" },
    "active",
  ],
])("a timer with %j is %s", (fields, state) => {
  expect(timerState({ ...timer, ...fields }, NOW)).toBe(state);
});

test("a busy session puts off the only run of a timer, and lets it miss one of many", () => {
  const once = { ...timer, cron: undefined, run_once_at: "2026-03-05T11:00:00Z" };
  const chosen = { ...once, spec: { ...spec, on_busy: "skip" } };
  expect([timer, once, chosen].map(timerBusyPolicy)).toEqual(["skip", "queue", "skip"]);
});

test("renewing turns on only what had expired", () => {
  const off = { ...timer, enabled: false };
  expect(renewTimerRequest(off, NOW)).toMatchObject({
    enabled: false,
    renew: true,
    spec: { prompt: "go" },
  });
  expect(renewTimerRequest({ ...off, expires_at: "2026-03-01T00:00:00Z" }, NOW).enabled).toBe(true);
  expect(renewTimerRequest(timer, NOW).spec).not.toHaveProperty("model");
});

test("a new timer is checked before it is sent", () => {
  const create = (form: Partial<Parameters<typeof createTimerRequest>[1]>) =>
    createTimerRequest("s", { prompt: " go ", mode: "delay", ...form }, "UTC", "en");
  expect(create({ minutes: 10_080 })).toMatchObject({ name: "go", delay_seconds: 604_800 });
  expect(create({ mode: "cron", cron: "  0 9 * *  * " })).toMatchObject({ cron: "0 9 * *  *" });
  expect(create({ minutes: 1, name: "😀".repeat(70) }).name).toBe("😀".repeat(64));
  for (const minutes of [0, 2.5, 10_081, undefined])
    expect(() => create({ minutes })).toThrow("Minutes must be");
  for (const cron of ["0 9 * *", "0 9 * * * *", " "])
    expect(() => create({ mode: "cron", cron })).toThrow("cron");
  expect(() => create({ prompt: " " })).toThrow("Enter a prompt");
});
