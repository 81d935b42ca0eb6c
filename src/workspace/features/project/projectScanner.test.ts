import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { importPaths } from "../model/scans";
import { ProjectScanner } from "./projectScanner";

function start() {
  const { clock, service, runtime, auth } = startLocalService({ scenario: "busy", pace: 1 });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const scanner = new ProjectScanner(api);
  const scan = () => scanner.start("wsp_mara", "mch_desk");
  const now = () => scanner.store.getState();
  return { clock, service, scanner, scan, now };
}

test("a scan is asked for until it ends, and its folders are sent fifty at a time", async () => {
  const { clock, service, scanner, scan, now } = start();
  service.scans.nextEnd = { folders: 60 };
  await scan();
  await scanner.poll();
  expect(now().scan?.status).toBe("pending");
  await clock.advance(5000);
  await scanner.poll();
  const fresh = () => importPaths(now().scan?.projects ?? [], now().sent);
  const first = fresh();
  // The second press sends nothing.
  expect(await Promise.all([scanner.import(first), scanner.import(first)])).toEqual([50, 0]);
  expect(fresh()).toHaveLength(10);

  service.trouble.call({ operation: "machine.RequestProjectImport", code: "FORBIDDEN" });
  await expect(scanner.import(fresh())).rejects.toMatchObject({ code: "FORBIDDEN" });
  expect(await scanner.import(fresh())).toBe(10);
  service.trouble.call({ operation: "machine.RequestProjectScan", code: "FORBIDDEN" });
  await expect(scan()).rejects.toMatchObject({ code: "FORBIDDEN" });
  expect(now()).toMatchObject({ asking: false, scan: { status: "completed" } });
});

test("what was asked for another machine or an earlier scan is dropped", async () => {
  const { clock, service, scanner, scan, now } = start();
  service.trouble.call({ operation: "machine.RequestProjectScan", hold: true });
  const late = scan();
  await clock.settle();
  scanner.reset();
  service.trouble.release();
  await late;
  expect(now()).toEqual({ asking: false, sent: new Set() });

  await scan();
  service.trouble.call({ operation: "machine.GetProjectScan", hold: true, code: "FORBIDDEN" });
  const slow = scanner.poll();
  await clock.settle();
  const first = now().scan;
  await scan();
  service.trouble.release();
  await slow;
  expect(now().scan).not.toEqual(first);
});

test("an answer that was overtaken doesn’t open a finished scan again", async () => {
  const answers: ((scan: unknown) => void)[] = [];
  const call = () => new Promise((resolve) => answers.push(resolve));
  const scanner = new ProjectScanner({ call } as never);
  const answer = (nth: number, status: string) => answers[nth]?.({ scan_id: "scn", status });
  const started = scanner.start("wsp_mara", "mch_desk");
  answer(0, "pending");
  await started;
  const polls = [scanner.poll(), scanner.poll()];
  answer(2, "completed");
  await polls[1];
  answer(1, "pending");
  await polls[0];
  expect(scanner.store.getState().scan?.status).toBe("completed");
});
