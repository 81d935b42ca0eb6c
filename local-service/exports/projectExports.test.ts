/*
 * Follows an export from the call that begins it to the end of its links, on a clock that the
 * tests move themselves. The operations go through the API client, while the package is taken
 * straight from the service by the key in its link.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { strFromU8, unzipSync } from "fflate";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";

const project_id = "prj_seeds";

async function start() {
  const { clock, service, runtime, auth } = startLocalService({ scenario: "busy", pace: 1 });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const { operation_id } = await api.call("project.ExportProject", { project_id });
  const status = () => api.call("project.GetProjectExport", { project_id, operation_id });
  // The key is what follows the last slash of the link.
  const packageAt = (url = "") => service.projectExports.behind(url.split("/").at(-1) ?? "");
  return { clock, service, api, operation_id, status, packageAt };
}

test("a project is packed in four phases, without what is secret or can be installed", async () => {
  const { clock, status, packageAt } = await start();
  const seen: unknown[] = [];
  let sent = 0;
  // Looks at 0 to 9 seconds, one second apart. The phases end at 1, 4, 8.5 and 10 seconds, so even
  // the shortest is met, and the export is done right after the loop.
  for (let second = 0; second < 10; second += 1) {
    const { phase, uploaded_bytes = 0 } = await status();
    // Noted only on a change, so the list shows the phases in their order without repeats.
    if (phase !== seen.at(-1)) seen.push(phase);
    if (phase === "uploading") expect(uploaded_bytes).toBeGreaterThanOrEqual(sent);
    sent = uploaded_bytes;
    await clock.advance(1000);
  }
  expect(seen).toEqual(["queued", "packing", "uploading", "finalizing"]);
  const done = await status();
  const found = packageAt(done.download_url);
  expect(found?.name).toBe("seed-library.zip");
  expect(found?.archive.length).toBe(done.size_bytes);
  const files = unzipSync(found?.archive ?? new Uint8Array());
  expect(strFromU8(files["notes/种子记录.md"] ?? new Uint8Array())).toContain("甜豌豆");
  expect(Object.keys(files).filter((path) => /\.env|node_modules/.test(path))).toEqual([]);

  // A link lasts 15 minutes and no longer works at that very moment. Asking for the status again
  // brings a new link to the same archive.
  await clock.advance(15 * 60_000);
  expect(packageAt(done.download_url)).toBeUndefined();
  expect(packageAt((await status()).download_url)).toBeDefined();
  // The archive's day is over by now, so the status still succeeds but has no link.
  await clock.advance(24 * 3_600_000);
  expect((await status()).download_url).toBeUndefined();
});

test("an export belongs to its project", async () => {
  const { api, operation_id } = await start();
  // The operation id is real, but it was begun for another project.
  const call = api.call("project.GetProjectExport", { project_id: "prj_tides", operation_id });
  await expect(call).rejects.toMatchObject({ code: "NOT_FOUND" });
});
