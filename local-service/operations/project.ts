import { isoTime } from "../clock";
import { requiredText, wholeNumber } from "../params";
import type { Operations } from "./operation";

export const projectOperations: Operations = {
  "project.ListProjects": ({ projects }, account, params) => {
    const owned = projects.ownedBy(account.user_id);
    return { projects: owned.slice(0, wholeNumber(params, "limit", owned.length)) };
  },

  "project.GetProject": ({ projects }, account, params) =>
    projects.get(account.user_id, requiredText(params, "project_id")),

  /** The latest first. */
  "project.ListCommits": ({ projects, holdings }, account, params) => {
    const { project_id } = projects.get(account.user_id, requiredText(params, "project_id"));
    const times = holdings.of(account.user_id).commits[project_id] ?? [];
    const latest = times.toSorted((a, b) => b - a).slice(0, wholeNumber(params, "limit", 100));
    return { commits: latest.map((at) => ({ authored_at: isoTime(at) })) };
  },

  "project.ListReplicas": ({ projects, holdings }, account, params) => {
    const { project_id } = projects.get(account.user_id, requiredText(params, "project_id"));
    const machines = holdings.of(account.user_id).replicas[project_id] ?? [];
    return { replicas: machines.map((machine_id) => ({ machine_id })) };
  },
};
