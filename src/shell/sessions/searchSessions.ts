import type { SessionItem } from "@/data/feed/sessionItems";
import { projectIdOf } from "@/data/projects/projectFacts";

/** Sessions whose title or project holds the query, in their order; all of them without one. */
export function searchSessions(
  items: readonly SessionItem[],
  query: string,
  projectName: (projectId: string) => string | undefined,
): SessionItem[] {
  const wanted = query.trim().toLowerCase();
  return items.filter(({ session }) => {
    const projectId = projectIdOf(session);
    const project = projectId && projectName(projectId);
    return `${session.title ?? ""} ${project ?? ""}`.toLowerCase().includes(wanted);
  });
}

/** What the note about finding nothing names. */
export function searchMissKeyword(query: string, matches: number): string | undefined {
  return (matches === 0 && query.trim()) || undefined;
}
