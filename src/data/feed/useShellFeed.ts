import { useCallback, useEffect, useState } from "react";
import { useStore } from "zustand";
import { useLoadFor } from "@/common/load/useLoadFor";
import type { LoadState } from "@/common/load/useLoadState";
import { useWhileInSight } from "@/design";
import { useServices, useSignedInService } from "@/services/useServices";
import type { RowState } from "@/timeline/labels/taskStatus";
import { type SessionItem, stateOf } from "./sessionItems";
import { type ShellFeed, type ShellFeedState, shellFeed } from "./shellFeed";

/** The signed-in user's feed. The first view that asks for it starts its first load. */
export function useShellFeed(): ShellFeed {
  const feed = useSignedInService(shellFeed);
  useEffect(() => {
    const { loaded, loading } = feed.store.getState();
    if (!loaded && !loading) void feed.refresh();
  }, [feed]);
  return feed;
}

export function useFeedState<T>(feed: ShellFeed, select: (state: ShellFeedState) => T): T {
  return useStore(feed.store, select);
}

/**
 * Every session that lists show, pinned ones first, then the latest. Beneath a page they stay as they
 * were, since each change of any session would render the whole list anew.
 */
export function useSessionItems(): readonly SessionItem[] {
  const feed = useSignedInService(shellFeed);
  const { sessions } = useServices().stores;
  const [byId, setById] = useState(() => sessions.getState().byId);
  const follow = useCallback(() => {
    const read = () => setById(sessions.getState().byId);
    read();
    return sessions.subscribe(read);
  }, [sessions]);
  useWhileInSight(follow);
  return feed.sessionItems(byId);
}

/** How a session stands, as the lists would tell; nothing while it isn't known. */
export function useSessionState(sessionId = ""): RowState {
  return useStore(useServices().stores.sessions, ({ byId }) => stateOf(sessionId, byId));
}

/** Fetches a session's record into the sessions store, where views read it. */
export function useSessionFetch(sessionId: string | undefined): LoadState<void> {
  return useLoadFor(sessionId, useShellFeed().fetchSession);
}

/** Finds a project's name by its id. */
export function useProjectName(feed: ShellFeed): (projectId: string) => string | undefined {
  const projects = useFeedState(feed, (state) => state.projects);
  const names = new Map(projects?.map((project) => [project.project_id, project.name]));
  return (projectId) => names.get(projectId);
}
