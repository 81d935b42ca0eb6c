/*
 * Checks through the app's own API client that the files of a project and the patches of its
 * sessions agree. `start` runs the "busy" scenario and gives two shortcuts, `changes` for the diff
 * of a session and `read` for a file of prj_seeds as text. The tests compare patches with
 * contents, let an agent change a file, and ask for paths that must not be found.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { diffStat } from "@/timeline/text/patch";

function start() {
  const { clock, runtime, auth } = startLocalService({ scenario: "busy", pace: 0 });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const changes = async (session_id: string, range?: "last_turn") =>
    (await api.call("project.SessionDiff", { session_id, range })).files ?? [];
  const read = async (path: string, max_bytes?: number) => {
    const file = { project_id: "prj_seeds", path, max_bytes };
    // The content travels as base64 and is decoded here, so that tests can compare plain text.
    const { content_base64 = "", truncated } = await api.call("project.ReadFile", file);
    return { text: Buffer.from(content_base64, "base64").toString(), truncated };
  };
  return { clock, api, changes, read };
}

test("a session's patches tell what its files hold now", async () => {
  const { changes, read } = start();
  const files = await changes("ses_seeds");
  // Without this the loop below would pass on an empty list as well.
  expect(files.length).toBeGreaterThan(5);
  for (const { path, patch = "", overwritten_by } of files) {
    // Pictures have no lines to compare, and what another session has overwritten need not hold
    // this session's lines any more.
    if (path.endsWith(".png") || overwritten_by?.length) continue;
    const { text } = await read(path);
    // Takes the added lines but not the "+++ " line that names the file. The plus is cut off
    // before the line is sought in the file.
    const added = patch.match(/^\+(?!\+\+ ).*$/gm) ?? [];
    expect(added.length, path).toBeGreaterThan(0);
    for (const line of added) expect(text.split("\n"), path).toContain(line.slice(1));
  }
  expect(files.find(({ path }) => path === "site/sv.json")?.overwritten_by).toEqual([
    "ses_packets",
  ]);
  const picture = files.find(({ path }) => path.endsWith(".png"));
  // A picture has a patch too, but one that counts no lines.
  expect(diffStat(picture?.patch)).toEqual({ added: 0, removed: 0 });
  expect(await changes("ses_seeds", "last_turn")).toMatchObject([{ path: "site/pl.json" }]);
});

test("what the agent is asked to mend is mended in the file", async () => {
  const { clock, api, changes, read } = start();
  const message = { session_id: "ses_packets", text: "Fix the failing test." };
  await api.call("session.SendMessage", { ...message, clientMsgId: "msg_1" });
  // The agent's work runs on the service's clock, so the clock has to move on before there is a
  // change to look at.
  await clock.advance(60_000);
  const [change] = await changes("ses_packets", "last_turn");
  // One line replaced counts as one added and one removed.
  expect(diffStat(change?.patch)).toEqual({ added: 1, removed: 1 });
  expect((await read("src/opening-hours.ts")).text).toContain("  atHour(day, 10);");
});

test("folders are listed and long files are cut, but nothing outside the project is there", async () => {
  const { api, read } = start();
  const list = async (path?: string, project_id = "prj_seeds") =>
    (await api.call("project.ListFiles", { project_id, path })).entries;
  expect(await list()).toContainEqual({ name: "site", path: "site", type: "dir" });
  expect(await list("site/photos")).toMatchObject([{ name: "jar-088.png", type: "file" }]);
  expect(await read("notes/plant-names.txt", 262_144)).toMatchObject({ truncated: true });
  // The last path would end at a file inside the project if ".." were resolved; it is refused all
  // the same.
  for (const path of ["../secret", "/etc/passwd", "site/../jars.csv"]) {
    await expect(read(path), path).rejects.toMatchObject({ code: "NOT_FOUND" });
    await expect(list(path), path).rejects.toMatchObject({ code: "NOT_FOUND" });
  }
  // A project that the account doesn't have gives the same code as a missing path.
  await expect(list(undefined, "prj_of_another")).rejects.toMatchObject({ code: "NOT_FOUND" });
});
