/*
 * Boils the folders and conflicts of a project down to the one state that its row shows, and
 * counts open conflicts by project for the warnings. The checks run from the most urgent state to
 * the least, so their order is the priority. Nothing is loaded or kept here; the caller passes the
 * lists and the time.
 */
import type { KeyedMsg } from "@/common/format/keyedMsg";
import { relativeTime } from "@/common/format/times";
import type { Project } from "@/core/contract/project";
import type { SyncConflict, SyncFolder } from "@/core/contract/sync";
import { countsOf } from "@/core/countsOf";

export type ProjectSyncState =
  | { kind: "conflict"; n: number }
  | { kind: "synced"; at: KeyedMsg }
  | { kind: "local" | "cloud" | "error" | "paused" | "offline" | "syncing" };

const isOpen = ({ status }: SyncConflict) => status === "open";

export function projectSync(
  { project_id, run_location }: Pick<Project, "project_id" | "run_location">,
  folders: readonly SyncFolder[],
  conflicts: readonly SyncConflict[],
  now: number,
): ProjectSyncState {
  const own = folders.filter((folder) => folder.project_id === project_id);
  const open = conflicts.filter((one) => isOpen(one) && one.project_id === project_id).length;
  // The folders may tell of conflicts that the list doesn't hold yet.
  const n = open || own.reduce((sum, folder) => sum + (folder.open_conflicts ?? 0), 0);
  // Comes before the check for folders, so a project without any can still show a conflict.
  if (n > 0) return { kind: "conflict", n };
  if (own.length === 0) return { kind: run_location === "local" ? "local" : "cloud" };
  if (own.some(({ status }) => status === "error")) return { kind: "error" };
  // Paused folders no longer count from here on: one paused and one disconnected folder make the
  // project "offline".
  const active = own.filter(({ status }) => status !== "paused");
  if (active.length === 0) return { kind: "paused" };
  if (active.every((folder) => folder.channel_state === "disconnected")) return { kind: "offline" };
  // An empty string marks a folder that hasn't finished its first sync; one such folder makes the
  // whole project "syncing".
  const times = active.map((folder) =>
    folder.initial_upload ? "" : (folder.last_synced_at ?? ""),
  );
  if (times.includes("")) return { kind: "syncing" };
  // Sorting as text puts the latest time last, provided that all are written in the same ISO form
  // and zone. With 08:50 and 08:55 synced and now at 09:00, the result is five minutes.
  return { kind: "synced", at: relativeTime(times.sort().at(-1), now) };
}

/** The projects that wait for the user's choice, with the number of files. */
export function conflictProjects(
  conflicts: readonly SyncConflict[],
): { projectId: string; n: number }[] {
  // Conflicts without a project id are counted together under an empty id.
  const projects = conflicts.filter(isOpen).map(({ project_id = "" }) => project_id);
  return [...countsOf(projects)].map(([projectId, n]) => ({ projectId, n }));
}
