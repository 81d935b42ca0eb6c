/*
 * Runs scans and imports through the API client against a local service whose clock the tests move
 * by hand. A scan is requested, the clock passes its delay, and the finished record is then read
 * by its id. Imports are judged by the projects that the service holds afterwards.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";

function start(userId?: string) {
  const { clock, service, runtime, auth } = startLocalService({
    scenario: "busy",
    pace: 1,
    userId,
  });
  service.machines
    .of("usr_mara")
    .change({ machine_id: "mch_desk", capabilities: ["project_scan"] });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const scan = async (machine_id = "mch_desk") => {
    const { scan_id, status } = await api.call("machine.RequestProjectScan", { machine_id });
    expect(status).toBe("pending");
    // At `pace: 1` a scan takes 4000 ms and an import 3000 ms, so 5000 ms is past the end of
    // either.
    await clock.advance(5000);
    return api.call("machine.GetProjectScan", { scan_id });
  };
  return { clock, service, api, scan };
}

test("a scan finds the machine’s folders, and an import makes each a project once", async () => {
  const { clock, service, api, scan } = start();
  const { scan_id, projects = [] } = await scan();
  expect(projects).toHaveLength(8);
  const added = projects.filter(({ imported_project_id }) => imported_project_id);
  expect(added).toMatchObject([{ name: "reading-room", imported_project_id: "prj_reading_room" }]);

  const paths = projects.map(({ path }) => path);
  await api.call("machine.RequestProjectImport", { scan_id, paths });
  // Both imports are accepted before either has run. The second looks for existing projects when
  // its own timer fires, so it finds those of the first and adds none.
  await api.call("machine.RequestProjectImport", { scan_id, paths });
  await clock.advance(5000);
  const dirs = service.projects.ownedBy("usr_mara").map(({ dir }) => dir);
  for (const path of paths) expect(dirs.filter((dir) => dir === path)).toHaveLength(1);
  const again = await scan();
  expect(again.projects?.every(({ imported_project_id }) => imported_project_id)).toBe(true);
});

test("what can’t be scanned or imported is refused", async () => {
  const { service, api, scan } = start();
  // A machine that can't be scanned doesn't make the call fail: the scan starts as pending and its
  // record ends with the reason.
  expect(await scan("mch_shed")).toMatchObject({ error_reason: "machine_offline" });
  expect(await scan("mch_cellar")).toMatchObject({ error_reason: "unsupported" });
  service.scans.nextEnd = { folders: 60 };
  const { scan_id, projects = [] } = await scan();
  const paths = projects.map(({ path }) => path);
  // All 60 paths are more than one import may take, an empty list asks for nothing, and "/etc" is
  // no folder that the scan found.
  for (const wrong of [paths, [], ["/etc"]]) {
    const call = api.call("machine.RequestProjectImport", { scan_id, paths: wrong });
    await expect(call).rejects.toMatchObject({ code: "INVALID_ARGUMENT" });
  }
  // This scan is begun past the API for another user, so its id exists but is answered like an
  // unknown one.
  const foreign = service.scans.begin("usr_ines", { machine_id: "mch_laptop" }).scan_id;
  const call = api.call("machine.GetProjectScan", { scan_id: foreign });
  await expect(call).rejects.toMatchObject({ code: "NOT_FOUND" });
});
