/*
 * Applies what a performance describes to the project of a session: file beats become writes, and
 * a serving becomes a preview. Both methods look the project up by owner and id, and do nothing if
 * it isn't found.
 */
import type { Previews } from "../previews/previews";
import type { Projects } from "../projects/projects";
import type { ServiceSession } from "../sessions/serviceSession";
import type { FileBeat } from "./performance";
import { scriptFiles } from "./scripts/scriptFiles";
import type { Serving } from "./turnScript";

/** What an agent does to its session's project, if there is one. */
export class ProjectWork {
  constructor(
    private readonly projects: Projects,
    private readonly previews: Previews,
  ) {}

  changeFile(session: ServiceSession, runId: string, { path, from, to }: FileBeat): void {
    const files = this.projects.find(session.ownerId, session.projectId)?.files;
    if (!files) return;
    const author = { sessionId: session.id, runId };
    if (from === undefined) {
      files.write(path, to, author);
      return;
    }
    // An edit needs a text to work on. A file that is not there yet is first written from the
    // scripts' own files, or else from `from` alone, and without an author, so that only the edit
    // itself bears the run's name.
    if (!files.has(path)) files.write(path, scriptFiles[path] ?? from);
    const before = files.read(path).toString();
    // Only the first occurrence of `from` gives way. The replacement is a function because in a
    // plain string `replace` would read signs such as `$&` as patterns.
    files.write(
      path,
      before.replace(from, () => String(to)),
      author,
    );
  }

  serve(session: ServiceSession, serving: Serving): void {
    const project = this.projects.find(session.ownerId, session.projectId);
    if (!project) return;
    const { record, files } = project;
    const start = `${serving.folder}/index.html`;
    // The start page has to exist before the preview is served; one that the project already has
    // is left as it is.
    if (!files.has(start)) files.write(start, scriptFiles[start] ?? "");
    this.previews.serve({ ...serving, project_id: record.project_id, session_id: session.id });
  }
}
