import { expect, test } from "vitest";
import type { Project } from "@/core/contract/project";
import {
  emptyProjectName,
  localGithubRepo,
  projectBranch,
  projectSub,
  repoName,
} from "./projectFacts";
import { filterProjects, projectForRepo, projectListRows } from "./projectList";

const project = (name: string, fields: Partial<Project> = {}): Project => ({
  project_id: name,
  name,
  ...fields,
});
const github = (repo_full_name: string) => [{ kind: "github", repo_full_name, ref: "trunk" }];

test.each([
  ["https://github.com/owner/repo", "owner/repo"],
  [" HTTPS://www.GitHub.com/Owner/repo.js.git/?tab=readme#top ", "Owner/repo.js"],
  ["https://github.com/owner", undefined],
  ["https://github.com/owner/repo/issues", undefined],
  ["https://github.com.example.org/owner/repo", undefined],
])("the repository of %s is %s", (local_source_url, repo) => {
  const local = project("a", { local_origin: "github", local_source_url });
  expect(localGithubRepo(local)).toBe(repo);
});

test("rows tell where a project comes from", () => {
  const local = { run_location: "local", local_display_name: "", dir: "/home/ada" };
  const items = [
    { session: { session_id: "s", state: "idle", project_id: "api" }, state: undefined },
  ];
  const rows = projectListRows(
    [
      project("api", { sources: github("team/api-server") }),
      project("notes", local),
      project("old", { state: "deleted" }),
      project("first", { pinned: true }),
    ],
    items,
  );
  expect(rows.map(({ project, ...row }) => [project.name, row])).toEqual([
    ["first", { icon: "folder", localOnly: false, sessions: 0 }],
    ["api", { icon: "github", sub: "team/api-server", localOnly: false, sessions: 1 }],
    ["notes", { icon: "folder", localOnly: true }],
  ]);
});

test("projects are found by name, origin and repository", () => {
  const projects = [
    project("My api"),
    project("server", { sources: github("team/API-server") }),
    project("other"),
  ];
  expect(filterProjects(projects, " API ").map(({ name }) => name)).toEqual(["My api", "server"]);
  expect(projectForRepo(projects, "Team/api-server")?.name).toBe("server");
  expect(projects.map(projectBranch)).toEqual([undefined, "trunk", undefined]);
  expect(projectSub(project("a", { dir: "/srv" }))).toBe("/srv");
});

test("names for new projects", () => {
  expect(emptyProjectName("  my new \n project ")).toBe("my-new-project");
  expect(emptyProjectName("  ")).toBeUndefined();
  expect([repoName("owner/repo"), repoName("owner/")]).toEqual(["repo", "owner/"]);
});
