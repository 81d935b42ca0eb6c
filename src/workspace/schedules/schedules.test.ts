import { createDevice, startApp } from "@testing/testApp";
import { describe, expect, it, test } from "vitest";
import type { ApiClient } from "@/core/api/apiClient";
import { toApiError } from "@/core/api/errors";
import type { Schedule } from "@/core/contract/schedule";
import { nextRunLocal, nextRunMsg, planTimes, timeToDate } from "./nextRun";
import { changedSchedule, fieldsOf } from "./scheduleFields";
import { planCron, planLabel, planUnchanged, readPlan, type SchedulePlan } from "./schedulePlan";
import { canSave, needsProjectFirst, notifyChoice, notifyOn } from "./scheduleRules";
import { loadSchedules, mergeTasks } from "./schedulesData";

const schedule = (fields: Partial<Schedule>): Schedule => ({ task_id: "t1", ...fields });

describe("a cron", () => {
  it.each([
    ["0 9 * * *", "daily", "09:00", "0 9 * * *"],
    [" 05 09 * * * ", "daily", "09:05", "5 9 * * *"],
    ["30 18 * * 1-5", "weekdays", "18:30", "30 18 * * 1-5"],
    ["0 * * * *", "interval", 60, "0 * * * *"],
    ["*/60 * * * *", "interval", 60, "0 * * * *"],
    ["*/015 * * * *", "interval", 15, "*/15 * * * *"],
    ["*/5 * * * *", "other", undefined, "*/5 * * * *"],
    ["60 9 * * *", "other", undefined, "60 9 * * *"],
    ["0 24 * * *", "other", undefined, "0 24 * * *"],
    ["0  9 * * *", "other", undefined, "0  9 * * *"],
    ["0 9 * * 6-7", "other", undefined, "0 9 * * 6-7"],
    ["0 9 1 * *", "other", undefined, "0 9 1 * *"],
    ["0 9 * * * *", "other", undefined, "0 9 * * * *"],
    ["", "other", undefined, ""],
  ])(
    "%j is read as %s and written back as the editor writes it",
    (cron, repeat, detail, written) => {
      const plan = readPlan(cron);
      const shown = {
        daily: plan.time,
        weekdays: plan.time,
        interval: plan.every,
        other: undefined,
      };
      expect([plan.repeat, shown[plan.repeat], planCron(plan)]).toEqual([repeat, detail, written]);
    },
  );

  it("says what it means", () => {
    const labels = ["0 9 * * *", "0 * * * *", "*/20 * * * *", "1 2 3 4 5"].map((cron) =>
      planLabel(readPlan(cron)),
    );
    expect(labels).toEqual([
      { key: "Daily {time}", vars: { time: "09:00" } },
      { key: "Every 1 hour" },
      { key: "Every {n} min", vars: { n: 20 } },
      { key: "{cron}", vars: { cron: "1 2 3 4 5" } },
    ]);
    expect(planLabel(readPlan("0 9 * * *", "2026-03-05T09:00:00Z"))).toEqual({ key: "Once" });
  });

  it("counts as changed when it means something else, not when it is written otherwise", () => {
    const stored = schedule({ cron: "05 09 * * *" });
    expect(planUnchanged(readPlan("5 9 * * *"), stored)).toBe(true);
    expect(planUnchanged(readPlan("5 9 * * 1-5"), stored)).toBe(false);
    expect(planUnchanged(readPlan("5 9 * * *"), undefined)).toBe(false);
    const once = schedule({ cron: "5 9 * * *", run_once_at: "2026-03-05T09:00:00Z" });
    expect(planUnchanged(readPlan(undefined, once.run_once_at), once)).toBe(true);
    expect(planUnchanged(readPlan("5 9 * * *"), once)).toBe(false);
  });
});

describe("the next run", () => {
  // 2026-03-06 is a Friday; in the night to the 29th the clocks of Berlin go forward.
  it.each([
    ["*/15 * * * *", "2026-03-06 10:00:00", "2026-03-06 10:15"],
    ["*/15 * * * *", "2026-03-06 10:14:59", "2026-03-06 10:15"],
    ["*/15 * * * *", "2026-03-06 23:50:00", "2026-03-07 00:00"],
    ["*/20 * * * *", "2026-03-06 10:41:00", "2026-03-06 11:00"],
    ["0 9 * * *", "2026-03-06 08:59:30", "2026-03-06 09:00"],
    ["0 9 * * *", "2026-03-06 09:00:00", "2026-03-07 09:00"],
    ["0 9 * * *", "2026-03-28 10:00:00", "2026-03-29 09:00"],
    ["0 9 * * *", "2026-10-24 10:00:00", "2026-10-25 09:00"],
    ["0 9 * * 1-5", "2026-03-06 08:00:00", "2026-03-06 09:00"],
    ["0 9 * * 1-5", "2026-03-06 10:00:00", "2026-03-09 09:00"],
    ["0 9 * * 1-5", "2026-03-07 08:00:00", "2026-03-09 09:00"],
  ])("of %j after %s is at %s", (cron, now, next) => {
    expect(nextRunLocal(readPlan(cron), new Date(now))).toEqual(new Date(next));
  });

  // 10:00 in Berlin. In Tokyo it is six in the evening, in New York four in the morning.
  it.each([
    ["Asia/Tokyo", "0 9 * * *", "2026-03-09T00:00Z"],
    ["America/New_York", "0 9 * * *", "2026-03-06T14:00Z"],
    // There the clocks have gone forward by then.
    ["America/New_York", "0 4 * * *", "2026-03-09T08:00Z"],
    ["Nowhere/Land", "0 9 * * *", "2026-03-09T08:00Z"],
  ])("in %s of %s, once it runs on weekdays only, is at %s", (timezone, cron, next) => {
    const stored = schedule({ cron, timezone, next_run_at: "2026-03-07T00:00Z" });
    const plan: SchedulePlan = { ...fieldsOf(stored).plan, repeat: "weekdays" };
    const openedAt = new Date("2026-03-06T09:00Z");
    expect(planTimes(plan, stored, openedAt).next).toEqual(new Date(next));
  });

  it.each([
    ["Europe/Stockholm", "2026-03-06T08:00Z", { isHere: true, tz: "GMT+1" }],
    ["Africa/Lagos", "2026-03-06T08:00Z", { isHere: true, tz: "GMT+1" }],
    ["Africa/Lagos", "2026-04-01T08:00Z", { isHere: false, tz: "GMT+1" }],
  ])("in %s at %s is told by the device's clocks if they show the same", (timezone, at, told) => {
    const stored = schedule({ cron: "0 9 * * *", timezone, next_run_at: at });
    expect(planTimes(fieldsOf(stored).plan, stored, new Date(at))).toMatchObject(told);
  });

  it("is told by day", () => {
    const now = new Date("2026-03-28 23:30");
    const told = ["2026-03-28 23:45", "2026-03-29 09:00", "2026-03-30 09:05", "2026-03-27 09:00"];
    expect(told.map((at) => nextRunMsg(new Date(at), now).key)).toEqual([
      "Today {time}",
      "Tomorrow {time}",
      "date",
      "date",
    ]);
    expect(nextRunMsg(undefined, now)).toEqual({ key: "—" });
    expect(nextRunLocal(readPlan("1 2 3 4 5"), now)).toBeUndefined();
  });

  it("takes any text for a time", () => {
    const base = new Date("2026-03-06 10:20");
    const times = ["7:05", "29:75", "soon"].map((time) => timeToDate(time, base));
    const expected = ["2026-03-06 07:05", "2026-03-06 23:59", "2026-03-06 09:00"];
    expect(times).toEqual(expected.map((time) => new Date(time)));
  });
});

test("what can be saved", () => {
  expect(canSave(" a ", "b", "session")).toBe(true);
  expect([canSave(" ", "b", "p"), canSave("a", " ", "p"), canSave("a", "b", undefined)]).toEqual(
    Array(3).fill(false),
  );
  expect([
    needsProjectFirst(0, false),
    needsProjectFirst(0, true),
    needsProjectFirst(-1, false),
  ]).toEqual([true, false, false]);
  for (const choice of ["all", "failures", "off"] as const) {
    expect(notifyChoice(notifyOn(choice))).toBe(choice);
  }
  expect(notifyChoice(["completed"])).toBe("all");
});

test("a task that several lists hold stands there once, as the first has it", () => {
  const [a, b] = [schedule({ name: "b" }), schedule({ name: "a", task_id: "t2" })];
  expect(mergeTasks([[a], [b, { ...a, name: "late" }]])).toEqual([b, a]);
});

test("a session’s timer is saved without a project, though it names one", () => {
  const timer = schedule({ scope: "session", project_id: "prj_choir" });
  expect(changedSchedule(fieldsOf(timer), timer, timer).project_id).toBeUndefined();
});

test.each<[string, Partial<SchedulePlan>, string, string]>([
  ["0 9 * * *", { repeat: "weekdays" }, "0 9 * * 1-5", "Asia/Tokyo"],
  ["0 9 * * *", { timezone: "Europe/Berlin" }, "0 9 * * *", "Europe/Berlin"],
  ["0 9 * * *", { repeat: "interval" }, "*/30 * * * *", "Europe/Berlin"],
  ["*/30 * * * *", { every: 60 }, "0 * * * *", "Europe/Berlin"],
  // The editor proposes nine o'clock, and means the user's.
  ["*/30 * * * *", { repeat: "daily" }, "0 9 * * *", "Europe/Berlin"],
  ["0 9 1 * *", { repeat: "daily" }, "0 9 * * *", "Europe/Berlin"],
])("a plan of Tokyo’s %s, changed by %o, is saved as %s of %s", (cron, change, saved, timezone) => {
  const stored = schedule({ cron, timezone: "Asia/Tokyo" });
  const fields = fieldsOf(stored);
  const edited = { ...fields, plan: { ...fields.plan, ...change } };
  expect(changedSchedule(edited, stored, stored)).toMatchObject({ cron: saved, timezone });
});

test("all schedules are loaded, also when the service can’t list timers", async () => {
  const app = await startApp(createDevice({ scenario: "busy" }));
  await app.signIn("usr_mara");
  const { api } = app.services;
  app.service.trouble.call({ operation: "schedule.ListSchedules", code: "FORBIDDEN" });
  await expect(loadSchedules(api)).rejects.toMatchObject({ code: "FORBIDDEN" });
  const { tasks, names } = await loadSchedules(api);
  expect(tasks.length).toBeGreaterThan(0);
  for (const { project_id } of tasks) if (project_id) expect(names.has(project_id)).toBe(true);
});

test("of many projects only a few are asked at once, and one that can’t be asked fails the load", async () => {
  const projects = Array.from({ length: 60 }, (_, at) => ({
    project_id: `${at}`.padStart(2, "0"),
  }));
  let underWay = 0;
  let most = 0;
  let mostTaken = Number.POSITIVE_INFINITY;
  const fails = new Set<string>();
  const call = async (id: string, { project_id = "timer" }: { project_id?: string } = {}) => {
    if (id === "project.ListProjects") return { projects };
    underWay += 1;
    most = Math.max(most, underWay);
    const isRefused = underWay > mostTaken || fails.has(project_id);
    await new Promise((resolve) => setImmediate(resolve));
    underWay -= 1;
    if (isRefused) throw toApiError(429, { code: "RATE_LIMITED" });
    return { items: [schedule({ task_id: project_id, name: project_id })] };
  };
  const api = { call } as unknown as ApiClient;
  const loaded = async () => (await loadSchedules(api)).tasks.map(({ task_id }) => task_id);
  const all = [...projects.map(({ project_id }) => project_id), "timer"];
  expect(await loaded()).toEqual(all);
  expect(most).toBeLessThan(10);
  // A service that takes fewer still is asked more slowly.
  mostTaken = 1;
  expect(await loaded()).toEqual(all);
  for (const id of ["07", "timer"]) {
    fails.clear();
    fails.add(id);
    await expect(loadSchedules(api)).rejects.toMatchObject({ code: "RATE_LIMITED" });
  }
});
