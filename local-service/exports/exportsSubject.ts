/*
 * Ties project exports to the service: two operations begin an export and report on it, and a
 * plain route hands out the finished ZIP. Both operations look the project up for the calling user
 * first, then use the one ProjectExports instance that create adds to the service. The link in a
 * finished status leads to the route.
 */
import { Router } from "express";
import { page } from "../http/page";
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { requiredText } from "../params";
import type { Subject } from "../subject";
import { type ExportEnd, ProjectExports } from "./projectExports";

const operations = defineOperations({
  "project.ExportProject": ({ projects, projectExports }, { user_id }, params) => {
    const project = projects.get(user_id, requiredText(params, "project_id"));
    return { operation_id: projectExports.begin(project) };
  },

  "project.GetProjectExport": ({ projects, projectExports }, { user_id }, params, { origin }) => {
    const project = projects.get(user_id, requiredText(params, "project_id"));
    // The origin goes along because the download link is built on it.
    return projectExports.status(project, requiredText(params, "operation_id"), origin);
  },
});

/** Hands out the packages. The key in the address is all the permit. */
function packageRoutes({ projectExports }: LocalService): Router {
  const router = Router();
  router.get("/exports/:key", (request, response) => {
    const found = projectExports.behind(request.params.key);
    // An unknown key and an ended one look the same here, so both get 410.
    if (found) response.attachment(found.name).send(found.archive);
    else response.status(410).send(page("en", "410", "<p>This link has ended.</p>"));
  });
  return router;
}

export const exportsSubject: Subject<{ projectExports: ProjectExports }> = {
  create: ({ clock, random, pace }) => ({
    projectExports: new ProjectExports(clock, random, pace),
  }),
  operations,
  routes: packageRoutes,
  troubles: {
    // Marks the next export to begin, whichever project it is for, and not those already running.
    export({ projectExports }, end: ExportEnd) {
      projectExports.nextEnd = end;
    },
  },
};
