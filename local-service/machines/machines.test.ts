/*
 * Checks the machine calls through the app's API against the busy scenario: paging, records that
 * come from sessions, and the limits on who may see or revoke what. Each test starts its own app
 * signed in as Mara, and reaches into the service directly to change what the API then reports.
 */
import { createDevice, startApp } from "@testing/testApp";
import { expect, it } from "vitest";

const PLACE = { workspace_id: "wsp_mara" };

async function start() {
  const { clock, service, services, signIn } = await startApp(createDevice({ scenario: "busy" }));
  await signIn("usr_mara");
  // Pages of 50 split the 130 seeded records into 50, 50 and 30.
  const { api } = services;
  const log = (machine_id: string, cursor?: string) =>
    api.call("machine.ListExecRecords", { ...PLACE, machine_id, cursor, limit: 50 });
  return { clock, service, api, log, signIn };
}

it("pages through a log that grows meanwhile, each record once", async () => {
  const { service, log } = await start();
  const machines = service.machines.of("usr_mara");
  const before = machines.records.get("mch_desk") ?? [];
  const seen: string[] = [];
  // The first page has no cursor yet, so the page number is what lets the loop begin; after that a
  // missing cursor ends it.
  for (let cursor: string | undefined, page = 0; page === 0 || cursor; page += 1) {
    const { items = [], next_cursor } = await log("mch_desk", cursor);
    seen.push(...items.map(({ record_id }) => record_id));
    cursor = next_cursor;
    const started_at = "2026-03-02T09:00:00Z";
    // Each turn puts one new record ahead of the seeded ones, moving their indexes by one. A
    // cursor that were an offset would then repeat a record.
    machines.records.set("mch_desk", [{ record_id: `new${page}`, started_at }, ...before]);
  }
  expect(seen).toEqual(before.map(({ record_id }) => record_id));
  expect(seen).toHaveLength(130);
});

it("logs what an agent runs on the machine of its session", async () => {
  const { clock, service, api, log } = await start();
  const { session_id } = await api.call("session.CreateSession", {
    ...PLACE,
    project_id: "prj_seeds",
    exec_machine_id: "mch_desk",
    confirm_full_access: true,
  });
  const session = service.sessions.get("usr_mara", session_id);
  service.agent.send(session, { text: "/review" });
  // The agent works on the service's clock, so its command is in the log only after time is moved
  // on.
  await clock.advance(60_000);
  const [newest] = (await log("mch_desk")).items ?? [];
  expect(newest).toMatchObject({ summary: "git diff --stat", result: "ok" });
  const cloud = (await log("mch_cloud")).items ?? [];
  // Without this, an empty cloud log would let the next check pass for no reason.
  expect(cloud.length).toBeGreaterThan(0);
  expect(cloud.some(({ record_id }) => record_id.startsWith(session_id))).toBe(false);
});

it("keeps the cloud computer, and a user’s machines from others", async () => {
  const { api, log, signIn } = await start();
  const removal = api.call("machine.RevokeMachine", { machine_id: "mch_cloud" });
  await expect(removal).rejects.toMatchObject({ code: "CONFLICT" });
  // Machines are looked up per user, so Mara's desk is simply not found for Ines rather than
  // forbidden.
  await signIn("usr_ines");
  await expect(log("mch_desk")).rejects.toMatchObject({ code: "NOT_FOUND" });
});
