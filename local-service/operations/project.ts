/*
 * Lists, finds and creates the calling user's projects, and reads their commits and replicas. The
 * projects themselves come from `projects`; granted repositories, commit times and replicas come
 * from the user's holdings, the last two looked up by project id. What is sent for a new project
 * is checked in full before the project is added.
 */
import { fieldsOf } from "@/core/contract/outsideData";
import { grantedRepos } from "../accounts/grantedRepos";
import { isoTime } from "../clock";
import { requiredText, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import type { Operations } from "./operation";

export const projectOperations: Operations = {
  "project.ListProjects": ({ projects }, account, params) => {
    const owned = projects.ownedBy(account.user_id);
    // Without a limit the whole list is given; a limit of 0 gives an empty one.
    return { projects: owned.slice(0, wholeNumber(params, "limit", owned.length)) };
  },

  "project.GetProject": ({ projects }, account, params) =>
    projects.get(account.user_id, requiredText(params, "project_id")),

  /** In the cloud, empty or as a clone, and ready at once. */
  "project.CreateProject": ({ projects, holdings, random }, account, params) => {
    if (requiredText(params, "workspace_id") !== account.workspace_id) {
      throw new ServiceError("NOT_FOUND");
    }
    const name = requiredText(params, "name");
    // Anything but a list counts as no sources. An entry that is no record has no fields, so
    // `requiredText` refuses it in the loop below.
    const sources = (Array.isArray(params.sources) ? params.sources : []).map(fieldsOf);
    // One source that isn't granted refuses the whole call, and as nothing has been added yet, no
    // half-made project stays behind.
    for (const source of sources) {
      const repos = grantedRepos(
        holdings.of(account.user_id),
        requiredText(source, "connector_ref"),
      );
      if (!repos.includes(requiredText(source, "repo_full_name")))
        throw new ServiceError("NOT_FOUND");
    }
    const project = {
      project_id: random.id("prj"),
      name,
      state: "published",
      run_location: "cloud",
      default_branch: "main",
      dir: `/workspace/${name}`,
      sources,
    };
    projects.add(account.user_id, project);
    return project;
  },

  /** The latest first. */
  "project.ListCommits": ({ projects, holdings }, account, params) => {
    const { project_id } = projects.get(account.user_id, requiredText(params, "project_id"));
    const times = holdings.of(account.user_id).commits[project_id] ?? [];
    // `toSorted` works on a copy, so the list in the holdings keeps its order. Times 10, 30, 20
    // with a limit of 2 give 30, 20.
    const latest = times.toSorted((a, b) => b - a).slice(0, wholeNumber(params, "limit", 100));
    return { commits: latest.map((at) => ({ authored_at: isoTime(at) })) };
  },

  "project.ListReplicas": ({ projects, holdings }, account, params) => {
    const { project_id } = projects.get(account.user_id, requiredText(params, "project_id"));
    const machines = holdings.of(account.user_id).replicas[project_id] ?? [];
    return { replicas: machines.map((machine_id) => ({ machine_id })) };
  },
};
