import { requiredText } from "../params";
import type { Operations } from "./operation";

export const projectOperations: Operations = {
  "project.ListProjects": ({ projects }, account) => ({
    projects: projects.ownedBy(account.user_id),
  }),

  "project.GetProject": ({ projects }, account, params) =>
    projects.get(account.user_id, requiredText(params, "project_id")),
};
