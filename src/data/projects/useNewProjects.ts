import { useEffect } from "react";
import { usePoll } from "@/common/load/usePoll";
import type { Project } from "@/core/contract/project";
import { useFeedState, useShellFeed } from "../feed/useShellFeed";
import { isBeingMade } from "./projectFacts";

const POLL_MS = 5000;

/**
 * Whether one of these projects of the feed is still being made. Nothing tells when it is ready, so the feed's
 * list is fetched again and again until then.
 */
export function useNewProjects(projects: readonly Project[]): boolean {
  const { refreshProjects } = useShellFeed();
  const isMaking = projects.some(isBeingMade);
  useEffect(() => {
    // The list may be from long ago, and several screens may ask at once.
    if (isMaking) void refreshProjects(POLL_MS);
  }, [refreshProjects, isMaking]);
  usePoll(refreshProjects, POLL_MS, isMaking);
  return isMaking;
}

/** The same of one project, which would answer until then that it is empty. */
export function useIsBeingMade(projectId: string): boolean {
  const projects = useFeedState(useShellFeed(), (state) => state.projects) ?? [];
  return useNewProjects(projects.filter(({ project_id }) => project_id === projectId));
}
