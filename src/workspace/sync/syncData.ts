/*
 * Gathers what the sync page and the conflicts page show, each through a set of calls made at the
 * same time. Calls that the page can't do without reject the whole load; the others fall back to
 * empty results. Lists missing from a reply become empty ones, so callers needn't check for them.
 */
import type { ApiClient } from "@/core/api/apiClient";
import type { Project } from "@/core/contract/project";
import type { SyncConflict, SyncFolder, SyncOverride, SyncSettings } from "@/core/contract/sync";

type Api = Pick<ApiClient, "call">;

export type SyncPageData = {
  settings: SyncSettings;
  folders: readonly SyncFolder[];
  /** Open ones. */
  conflicts: readonly SyncConflict[];
  projects: readonly Project[];
  overrides: readonly SyncOverride[];
};

export async function loadSync(api: Api): Promise<SyncPageData> {
  // Only the overrides may fail without harm: the page then shows no project modes of its own. The
  // results are taken by position, so the order of names must match that of the calls.
  const [settings, { folders = [] }, { conflicts = [] }, { projects = [] }, { overrides = [] }] =
    await Promise.all([
      api.call("sync.GetSyncSettings", {}),
      api.call("sync.ListSyncFolders", {}),
      api.call("sync.ListConflicts", { status: "open" }),
      api.call("project.ListProjects", {}),
      api.call("sync.ListSyncOverrides", {}).catch(() => ({ overrides: [] })),
    ]);
  return { settings, folders, conflicts, projects, overrides };
}

export type ConflictsData = {
  conflicts: readonly SyncConflict[];
  /** The name of the device that holds a folder, by the folder's id. */
  deviceOf: ReadonlyMap<string, string>;
  projectName?: string;
};

/** The open conflicts of one project, or of all. Names are only decoration: without them it works too. */
export async function loadConflicts(api: Api, projectId?: string): Promise<ConflictsData> {
  // Only the call for conflicts can fail the load. Without a project id no project is fetched, and
  // projectName stays undefined.
  const [{ conflicts = [] }, { folders = [] }, { devices = [] }, project] = await Promise.all([
    api.call("sync.ListConflicts", { project_id: projectId, status: "open" }),
    api.call("sync.ListSyncFolders", { project_id: projectId }).catch(() => ({ folders: [] })),
    api.call("sync.ListDevices", {}).catch(() => ({ devices: [] })),
    projectId
      ? api.call("project.GetProject", { project_id: projectId }).catch(() => undefined)
      : undefined,
  ]);
  const names = new Map(devices.map(({ device_id, name = "" }) => [device_id, name]));
  // Joins folders to device names. A folder whose device is unknown maps to an empty string, while
  // a folder that wasn't listed has no entry, so readers must handle both.
  const deviceOf = new Map(
    folders.map(({ sync_folder_id, device_id = "" }) => [
      sync_folder_id,
      names.get(device_id) ?? "",
    ]),
  );
  return { conflicts, deviceOf, projectName: project?.name };
}
