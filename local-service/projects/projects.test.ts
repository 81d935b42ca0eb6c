import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";

function start() {
  const { service, runtime, auth } = startLocalService({ scenario: "busy", pace: 0 });
  return { service, api: createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL }) };
}

test("a clone begins with files and commits, an empty project with neither, and both can be deleted", async () => {
  const { api } = start();
  const place = { workspace_id: "wsp_mara", run_location: "cloud" };
  const source = { repo_full_name: "example/night-sky", connector_ref: "con_github" };
  const clone = await api.call("project.CreateProject", {
    ...place,
    name: "night-sky",
    sources: [{ kind: "github", ...source }],
  });
  const empty = await api.call("project.CreateProject", { ...place, name: "blank" });
  const sizeOf = async ({ project_id }: { project_id: string }) => {
    const { commits = [] } = await api.call("project.ListCommits", { project_id });
    const { entries = [] } = await api.call("project.ListFiles", { project_id });
    return [commits.length, entries.length];
  };
  expect(await sizeOf(clone)).toEqual([3, 4]);
  expect(await sizeOf(empty)).toEqual([0, 0]);
  for (const { project_id } of [clone, empty]) {
    await api.call("project.DeleteProject", { project_id });
    const gone = api.call("project.GetProject", { project_id });
    await expect(gone).rejects.toMatchObject({ code: "NOT_FOUND" });
  }
  const { projects } = await api.call("project.ListProjects");
  expect(projects?.at(-1)).toMatchObject({ name: "blank", state: "deleted" });
});

test("a session moves with all that it started, and once only", async () => {
  const { service, api } = start();
  const child = (session_id: string, parent_session_id: string) =>
    service.sessions.add("usr_mara", {
      session_id,
      parent_session_id,
      spawned: true,
      state: "idle",
    });
  const spawned = [child("ses_names", "ses_cat"), child("ses_collars", "ses_names")];
  const move = (session_id: string, project_id = "prj_choir") =>
    api.call("session.MoveToProject", { session_id, project_id });

  const { last_seq = 0 } = await api.call("session.GetSession", { session_id: "ses_cat" });
  await expect(move("ses_cat", "prj_old")).rejects.toMatchObject({ code: "NOT_FOUND" });
  const moved = { project_id: "prj_choir", last_seq: last_seq + 1 };
  expect(await move("ses_cat")).toMatchObject(moved);
  expect(spawned.map(({ projectId }) => projectId)).toEqual(["prj_choir", "prj_choir"]);
  await expect(move("ses_cat", "prj_books")).rejects.toMatchObject({ code: "CONFLICT" });
  await expect(move("ses_fair")).rejects.toMatchObject({ code: "CONFLICT" });
});
