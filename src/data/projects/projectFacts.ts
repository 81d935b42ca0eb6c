import type { RouteParams } from "@/common/navigation/routeNames";
import type { Project, ProjectSource } from "@/core/contract/project";
import type { Session } from "@/core/contract/session";
import { headOf } from "@/timeline/text/cutText";

const REPOSITORY_ADDRESS =
  /^https:\/\/(?:www\.)?github\.com\/([^/\s?#]+)\/([^/\s?#]+?)(?:\.git)?\/?(?:[?#].*)?$/i;

export const isGithubSource = (source: ProjectSource) => source.kind === "github";

/** The project that a session belongs to. One outside projects may name one all the same. */
export const projectIdOf = (session: Session | undefined): string | undefined =>
  session?.standalone ? undefined : session?.project_id || undefined;

/** Its files are on a machine of the user's and nowhere else. */
export const isLocalOnly = (project: Project) => project.run_location === "local";

/** Its repository may still be on the way to the cloud computer. */
export const isBeingMade = ({ state }: Project) => state === "creating";

export function projectKind(project: Project): "github" | "local" | "cloud" {
  if (project.sources?.some(isGithubSource)) return "github";
  return isLocalOnly(project) ? "local" : "cloud";
}

/** The repository that a local project was cloned from, as "owner/name". */
export function localGithubRepo(project: Project): string | undefined {
  if (project.local_origin !== "github") return undefined;
  const [, owner, name] = REPOSITORY_ADDRESS.exec(project.local_source_url?.trim() ?? "") ?? [];
  return owner && name ? `${owner}/${name}` : undefined;
}

/** Where the project comes from: a repository, else a folder, else nothing. */
export function projectSub(project: Project): string {
  const repo = project.sources?.find((source) => isGithubSource(source) && source.repo_full_name);
  return (
    repo?.repo_full_name ??
    localGithubRepo(project) ??
    project.local_display_name ??
    project.dir ??
    ""
  );
}

export function projectBranch(project: Project): string | undefined {
  const primary = project.sources?.find(
    (source) => isGithubSource(source) && (!source.role || source.role === "primary"),
  );
  return project.base_branch || project.default_branch || primary?.ref || undefined;
}

/** What opens a workspace feature for one project. */
export function projectFeatureParams(
  featureId: string,
  projectId: string,
): RouteParams["WorkspaceFeature"] {
  return { featureId, projectId, state: projectId };
}

const LONGEST_NAME = 64;

/** A project's name made from what somebody typed; nothing when that is blank. */
export function emptyProjectName(text: string): string | undefined {
  return headOf(text.trim().replace(/\s+/g, "-"), LONGEST_NAME) || undefined;
}

/** A repository's own name, without its owner. */
export function repoName(fullName: string): string {
  return fullName.split("/").at(-1) || fullName;
}
