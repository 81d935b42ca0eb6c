import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { useServices } from "@/services/useServices";
import { CommitActivity } from "./commitActivity";

/** Counts for the last twelve weeks, oldest first; none for a project whose commits can't be had. */
export function useCommitActivity(
  projectIds: readonly string[],
): Readonly<Record<string, readonly number[]>> {
  const { api, waitingLoads } = useServices();
  const [activity] = useState(() => new CommitActivity(api, waitingLoads));
  useEffect(() => activity.close, [activity]);
  useEffect(() => activity.show(projectIds), [activity, projectIds]);
  return useStore(activity.store);
}
