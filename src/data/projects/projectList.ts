import type { Project } from "@/core/contract/project";
import { countsOf } from "@/core/countsOf";
import type { SessionItem } from "../feed/sessionItems";
import {
  isBeingMade,
  isGithubSource,
  isLocalOnly,
  localGithubRepo,
  projectIdOf,
  projectSub,
} from "./projectFacts";

export type ProjectRow = {
  project: Project;
  icon: "github" | "folder";
  sub?: string;
  localOnly: boolean;
  /** Absent for local projects, whose sessions the service doesn't know. */
  sessions?: number;
};

/** Without deleted ones and without the one that the assistant works in. */
export function listedProjects(projects: readonly Project[]): Project[] {
  return projects.filter(
    (project) => project.state !== "deleted" && project.purpose !== "assistant",
  );
}

/** The projects that are listed, pinned ones first. */
export function orderProjects(projects: readonly Project[]): Project[] {
  const listed = listedProjects(projects);
  const isPinned = (project: Project) => project.pinned === true;
  return [...listed.filter(isPinned), ...listed.filter((project) => !isPinned(project))];
}

export function projectListRows(
  projects: readonly Project[],
  items: readonly SessionItem[],
): ProjectRow[] {
  const counts = countsOf(items.map(({ session }) => projectIdOf(session)));
  return orderProjects(projects).map((project) => {
    const fromGithub = project.sources?.some(isGithubSource) || localGithubRepo(project);
    const sub = projectSub(project);
    const localOnly = isLocalOnly(project);
    return {
      project,
      icon: fromGithub ? "github" : "folder",
      ...(sub && { sub }),
      localOnly,
      ...(!localOnly && { sessions: counts.get(project.project_id) ?? 0 }),
    };
  });
}

export function projectSessions(items: readonly SessionItem[], projectId: string): SessionItem[] {
  return items.filter((item) => projectIdOf(item.session) === projectId);
}

export function projectRunning(items: readonly SessionItem[], projectId: string): number {
  return projectSessions(items, projectId).filter((item) => item.state === "running").length;
}

/** The listed project that works on a repository, whose name GitHub reads without regard to case. */
export function projectForRepo(projects: readonly Project[], repo: string): Project | undefined {
  const wanted = repo.toLowerCase();
  return orderProjects(projects).find((project) =>
    project.sources?.some(
      (source) => isGithubSource(source) && source.repo_full_name?.toLowerCase() === wanted,
    ),
  );
}

/** The projects that a session may move into. */
export function movableProjects(projects: readonly Project[]): Project[] {
  return orderProjects(projects).filter(
    (project) => !isBeingMade(project) && project.state !== "failed",
  );
}

/** Projects whose name or origin holds the query; all of them without one. */
export function filterProjects(projects: readonly Project[], query: string): Project[] {
  const wanted = query.trim().toLowerCase();
  return projects.filter((project) =>
    `${project.name} ${projectSub(project)}`.toLowerCase().includes(wanted),
  );
}
