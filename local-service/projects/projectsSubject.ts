import type { Project, ProjectSource } from "@/core/contract/project";
import type { Connectors } from "../connectors/connectors";
import { defineOperations } from "../operation";
import { list, optionalText, requiredText, sentAs, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { seedBusyProjects } from "./busyProjects";
import { fillClone } from "./clonedRepository";
import { Projects } from "./projects";

/** As many entries of a folder are listed. */
const MOST_ENTRIES = 200;

/** How long a new project takes at a human pace. */
const CREATION_MS = 4000;

const operations = defineOperations({
  "project.ListProjects": ({ projects }, { user_id }, params) => {
    const owned = projects.ownedBy(user_id);
    return { projects: owned.slice(0, wholeNumber(params, "limit", owned.length)) };
  },

  "project.GetProject": ({ projects }, { user_id }, params) =>
    projects.get(user_id, requiredText(params, "project_id")).record,

  /** In the cloud, empty or as a clone. It is ready some seconds later, and has no files before. */
  "project.CreateProject": (
    { projects, connectors, random, clock, pace },
    { user_id, workspace_id, display_name },
    params,
  ) => {
    if (requiredText(params, "workspace_id") !== workspace_id) throw new ServiceError("NOT_FOUND");
    const name = requiredText(params, "name");
    const sources = list(params, "sources").map((sent) =>
      grantedSource(connectors.of(user_id), sent),
    );
    const record: Project = {
      project_id: random.id("prj"),
      name,
      state: "creating",
      run_location: "cloud",
      default_branch: "main",
      sources,
    };
    const project = projects.add(user_id, record);
    const finish = () => {
      if (project.record.state !== "creating") return;
      if (sources.some((source) => source.kind === "github")) {
        fillClone(project, display_name, clock.wall());
      }
      project.change({ state: "published" });
    };
    if (pace === 0) finish();
    else clock.scheduler.setTimeout(finish, CREATION_MS * pace);
    return project.record;
  },

  "project.DeleteProject": ({ projects }, { user_id }, params) =>
    projects.get(user_id, requiredText(params, "project_id")).change({ state: "deleted" }),

  /** The latest first. */
  "project.ListCommits": ({ projects }, { user_id }, params) => {
    const { commits } = projects.get(user_id, requiredText(params, "project_id"));
    const latest = commits.toSorted((a, b) => b.authored_at.localeCompare(a.authored_at));
    return { commits: latest.slice(0, wholeNumber(params, "limit", 100)) };
  },

  "project.ListReplicas": ({ projects }, { user_id }, params) => {
    const { replicas } = projects.get(user_id, requiredText(params, "project_id"));
    return { replicas: replicas.map((machine_id) => ({ machine_id })) };
  },

  "project.ListFiles": ({ projects }, { user_id }, params) => {
    const { files } = projects.get(user_id, requiredText(params, "project_id"));
    const entries = files.list(optionalText(params, "path") ?? "");
    return { entries: entries.slice(0, MOST_ENTRIES), truncated: entries.length > MOST_ENTRIES };
  },

  "project.ReadFile": ({ projects }, { user_id }, params) => {
    const { files } = projects.get(user_id, requiredText(params, "project_id"));
    const content = files.read(requiredText(params, "path"));
    const part = content.subarray(0, wholeNumber(params, "max_bytes", content.length));
    return {
      content_base64: part.toString("base64"),
      truncated: part.length < content.length,
    };
  },

  "project.SessionDiff": ({ projects, sessions }, { user_id }, params) => {
    const session = sessions.get(user_id, requiredText(params, "session_id"));
    const files = projects.find(user_id, session.projectId)?.files;
    const lastRun = optionalText(params, "range") === "last_turn" ? session.log.lastRun : undefined;
    return { files: files?.changes(session.id, lastRun) };
  },
});

/** The repository must be one that the user's grant reaches. */
function grantedSource(connectors: Connectors, sent: unknown): ProjectSource {
  const source = sentAs<ProjectSource>(sent);
  const connector_ref = requiredText(source, "connector_ref");
  const repos = connectors.reposThrough(connector_ref);
  const repo_full_name = requiredText(source, "repo_full_name");
  if (!repos.includes(repo_full_name)) throw new ServiceError("NOT_FOUND");
  return {
    kind: optionalText(source, "kind") ?? "github",
    connector_ref,
    repo_full_name,
    role: optionalText(source, "role"),
    ref: optionalText(source, "ref"),
  };
}

export const projectsSubject: Subject<{ projects: Projects }> = {
  create: () => ({ projects: new Projects() }),
  operations,
  seed: { busy: seedBusyProjects },
};
