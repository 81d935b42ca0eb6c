import { useEffect, useLayoutEffect, useMemo, useState } from "react";
import { useStore } from "zustand";
import { usePoll } from "@/common/load/usePoll";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { RouteParams } from "@/common/navigation/routeNames";
import { DEVICE_POLL_MS } from "@/data/account/machines";
import { useFeedState, useShellFeed } from "@/data/feed/useShellFeed";
import { useNewSessionDraft, useServices } from "@/services/useServices";
import { SheetChoices, type SheetEntry } from "./sheetChoices";
import { sheetPlan } from "./sheetPlan";

/**
 * The sheet's choices, kept while it is mounted, and the plan that follows from them now. While the places
 * are listed, a device that is woken is offered by itself.
 */
export function useSheetChoices(params: RouteParams["NewSession"], listsPlaces = false) {
  const { projectId, picked, execMachineId } = params ?? {};
  const { newSessionDraft, newSessionPrefs, platform } = useServices();
  const feed = useShellFeed();
  const [entry] = useState<SheetEntry>({
    entryProjectId: picked ? undefined : projectId,
    execMachineId,
  });
  // Another user has another feed, and so begins anew.
  const choices = useMemo(() => {
    const userId = platform.auth.userId();
    return new SheetChoices({ feed, newSessionDraft, newSessionPrefs, userId }, entry);
  }, [feed, newSessionDraft, newSessionPrefs, platform, entry]);

  // Before anybody can press "Start", which waits only for what has begun to load.
  useLayoutEffect(() => choices.open(), [choices]);
  useEffect(() => {
    if (picked && projectId) choices.pickProject(projectId);
  }, [choices, picked, projectId]);
  useReloadOnFocus(choices.returned);

  const me = useFeedState(feed, (state) => state.me);
  const projects = useFeedState(feed, (state) => state.projects);
  const subscription = useFeedState(feed, (state) => state.subscription);
  const { draft } = useNewSessionDraft();
  const plan = sheetPlan(useStore(choices.store), { me, projects, subscription }, draft);
  usePoll(choices.askMachines, DEVICE_POLL_MS, listsPlaces || plan.awaitsDevice);
  return { choices, plan };
}
