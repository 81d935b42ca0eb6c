/*
 * Tests an export run from its start to its expiry, with refused calls, lost replies, late answers
 * and renewed links in between. Most tests use the local service and move its clock by hand, so
 * that packing takes no real time; the last one answers the calls itself to fix their order. The
 * run and `stageOf` read the same clock, so both agree on what has expired.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { ProjectExports, stageOf } from "./projectExports";

const MINUTE = 60_000;

function start() {
  const { clock, service, runtime, auth } = startLocalService({ scenario: "busy", pace: 1 });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const run = new ProjectExports({ api, now: clock.wall }).of("prj_seeds");
  const stage = () => stageOf(run.store.getState(), clock.wall());
  // Hits one call and is then used up: in the first test, the second `start` goes through with
  // nothing cleared.
  const fail = (operation: string, code: string) => service.trouble.call({ operation, code });
  return { clock, service, run, stage, fail };
}

test("a page that opens finds the export that another has started", async () => {
  const { clock, run, stage, fail } = start();
  // No operation id is held yet, so this returns without a call.
  await run.open();
  expect(stage()).toBe("confirm");
  fail("project.ExportProject", "FORBIDDEN");
  await expect(run.start()).rejects.toMatchObject({ code: "FORBIDDEN" });
  // The refused call stored no id, and `finally` has reset `starting`.
  expect(stage()).toBe("confirm");
  await run.start();
  expect(stage()).toBe("packing");

  // Nothing is known of it then, and still it isn't offered to start anew.
  fail("project.GetProjectExport", "FORBIDDEN");
  // `open` drops the record before it asks, so the failure leaves an id without a record, which
  // `stageOf` counts as packing.
  await expect(run.open()).rejects.toMatchObject({ code: "FORBIDDEN" });
  expect(stage()).toBe("packing");
  await clock.advance(11_000);
  await run.open();
  expect(stage()).toBe("ready");

  fail("project.GetProjectExport", "NOT_FOUND");
  await expect(run.refresh()).rejects.toMatchObject({ code: "NOT_FOUND" });
  // Unlike other errors, NOT_FOUND clears the id too, and it still rejects.
  expect(stage()).toBe("confirm");
});

test("a link that has grown old is replaced before it opens", async () => {
  const { clock, service, run, stage } = start();
  await run.start();
  await clock.advance(11_000);
  await run.refresh();
  const first = await run.download();
  expect(await run.download()).toBe(first);
  // Past the 14 minutes for which `download` reuses an answer, so it refreshes first.
  await clock.advance(16 * MINUTE);
  const second = await run.download();
  expect(second).not.toBe(first);
  const keyOf = (url = "") => url.split("/").at(-1) ?? "";
  expect(service.projectExports.behind(keyOf(second))).toBeDefined();
  await clock.advance(24 * 60 * MINUTE);
  expect(await run.download()).toBeUndefined();
  expect(stage()).toBe("expired");
});

test("who asks again after a lost reply gets the project as it is by then", async () => {
  const { clock, service, run, stage } = start();
  service.projectExports.nextEnd = "failed";
  const lost = { cut: true, afterEffect: true, times: 3 };
  service.trouble.call({ operation: "project.ExportProject", ...lost });
  const first = run.start().catch((error: unknown) => error);
  await clock.advance(11_000);
  expect(await first).toMatchObject({ name: "NetworkError" });
  service.trouble.clear();
  await run.start();
  // The unseen export was set to fail, so packing shows that this `start` got a new one.
  expect(stage()).toBe("packing");
});

test("the answer about an earlier export is dropped", async () => {
  const { clock, service, run, stage } = start();
  const began = clock.wall();
  service.projectExports.nextEnd = "failed";
  await run.start();
  await clock.advance(11_000);
  // Holds the reply back until a second export has begun.
  service.trouble.call({ operation: "project.GetProjectExport", hold: true });
  const late = run.refresh();
  await clock.settle();
  await run.start();
  service.trouble.release();
  await late;
  // `refresh` compares the id it asked about with the one held now. They differ, so the late
  // answer isn't stored.
  expect(stage()).toBe("packing");
  expect(run.store.getState().startedAt).toBe(began + 11_000);
});

test("an answer that was overtaken doesn’t open a finished export again", async () => {
  const answers: ((reply: unknown) => void)[] = [];
  const call = (operation: string) =>
    operation === "project.ExportProject"
      ? Promise.resolve({ operation_id: "opr" })
      : new Promise((resolve) => answers.push(resolve));
  const run = new ProjectExports({ api: { call } as never, now: () => 0 }).of("prj_seeds");
  const first = run.start();
  await expect.poll(() => answers.length).toBe(1);
  const second = run.refresh();
  // The second call is the explicit refresh; the first is the one that `start` makes itself. The
  // later is answered first.
  answers[1]?.({ status: "succeeded", download_url: "https://package" });
  await second;
  // The id is the same here, so only the rule that a packing record can't replace an ended one
  // keeps this out.
  answers[0]?.({ status: "running" });
  await first;
  expect(stageOf(run.store.getState(), 0)).toBe("ready");
});
