import { createDevice, startApp } from "@testing/testApp";
import { expect, it } from "vitest";
import type { ParamsOf } from "@/core/contract/calls";
import type { SessionEvent } from "@/core/contract/session";

const WALK: ParamsOf<"schedule.UpsertSchedule"> = {
  name: "Walk the fields",
  kind: "agent",
  project_id: "prj_garden",
  cron: "15 9 * * *",
  timezone: "Europe/Berlin",
  spec: { prompt: "Say good morning", notify_on: ["completed", "failed"] },
};

async function start() {
  // 10:00 in Berlin, on a Monday.
  const app = await startApp(createDevice({ scenario: "busy" }));
  await app.signIn("usr_mara");
  const { api } = app.services;
  const own = app.service.schedules.of("usr_mara");
  const task = (taskId: string) => own.get(taskId);
  const add = async (fields: Partial<typeof WALK> = {}) => {
    await api.call("schedule.UpsertSchedule", { ...WALK, ...fields });
    return task(own.all.find(({ name }) => name === WALK.name)?.task_id ?? "");
  };
  const runs = () =>
    app.service.sessions
      .ownedBy("usr_mara")
      .filter(({ record }) => record.origin === "schedule" && record.title === WALK.name);
  return { ...app, api, add, task, runs };
}

it("refuses what it can't run", async () => {
  const { add } = await start();
  const refused = [
    { cron: "every day" },
    { cron: "*/10 * * * *" },
    { cron: "0,5 9 * * *" },
    { cron: "" },
    { timezone: "Mars/Olympus" },
    { name: " " },
    { spec: { prompt: " " } },
  ];
  for (const fields of refused) {
    await expect(add(fields), JSON.stringify(fields)).rejects.toMatchObject({
      code: "INVALID_ARGUMENT",
    });
  }
  await expect(add({ project_id: "prj_nobody" })).rejects.toMatchObject({ code: "NOT_FOUND" });
});

it("runs a task when its time has come, and again the next day", async () => {
  const { service, clock, add, task, runs } = await start();
  service.scheduleRuns.followClock();
  const { task_id, next_run_at } = await add({ cron: "15 10 * * *" });
  expect(next_run_at).toBe("2026-03-02T09:15:00.000Z");
  await clock.advance(14 * 60_000);
  expect(runs()).toEqual([]);
  await clock.advance(10 * 60_000);
  const [session] = runs();
  expect(session?.record).toMatchObject({
    project_id: "prj_garden",
    last_turn_outcome: "completed",
  });
  expect(session?.log.after(0)[0]?.payload.text).toBe("Say good morning");
  expect(task(task_id).next_run_at).toBe("2026-03-03T09:15:00.000Z");
  await clock.advance(24 * 60 * 60_000);
  expect(runs()).toHaveLength(2);
});

it("pauses a task that fails three times, and forgets that when it is resumed", async () => {
  const { service, clock, api, add, task } = await start();
  const { task_id } = await add();
  for (let count = 1; count <= 3; count += 1) {
    service.scheduleRuns.run("usr_mara", task(task_id), { fails: true });
    await clock.advance(5000);
    expect(task(task_id).consecutive_failures).toBe(count);
  }
  expect(task(task_id)).toMatchObject({ enabled: false, next_run_at: undefined });
  const kinds = service.notifications.of("usr_mara").map(({ kind = "" }) => kind);
  const told = kinds.filter((kind) => kind.startsWith("schedule_")).slice(0, 4);
  expect(told).toEqual(["schedule_paused", ...Array(3).fill("schedule_failed")]);
  await api.call("schedule.Toggle", { task_id, enabled: true });
  expect(task(task_id)).toMatchObject({
    enabled: true,
    consecutive_failures: 0,
    next_run_at: "2026-03-03T08:15:00.000Z",
  });
});

it("tells the chat in which a task was drafted what becomes of it", async () => {
  const { service, api, task } = await start();
  const { log } = service.sessions.get("usr_mara", "ses_swap");
  const last = (): SessionEvent["payload"] | undefined => log.after(0).at(-1)?.payload;
  const draft = task("sch_swap");
  expect(draft).toMatchObject({ enabled: false, next_run_at: expect.any(String) });
  await api.call("schedule.UpsertSchedule", {
    ...{ ...WALK, task_id: "sch_swap", project_id: "prj_seeds", name: "Count them" },
    enabled: false,
  });
  expect(task("sch_swap")).toMatchObject({ status: "pending_confirm", enabled: false });
  await api.call("schedule.ConfirmDraft", { task_id: "sch_swap" });
  expect(last()).toMatchObject({ schedule_updated: { task_id: "sch_swap", name: "Count them" } });
  await api.call("schedule.DeleteSchedule", { task_id: "sch_swap" });
  expect(last()).toMatchObject({ status: "schedule_deleted" });
});
