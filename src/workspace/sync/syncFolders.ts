import type { ApiClient } from "@/core/api/apiClient";
import { saveSetting } from "@/core/api/saveSetting";
import type { ParamsOf } from "@/core/contract/calls";
import type { SyncFolder } from "@/core/contract/sync";

/** One that rests because of a conflict isn't the user's to pause or resume. */
export function pausableFolders(folders: readonly SyncFolder[]): SyncFolder[] {
  return folders.filter(
    ({ status, pause_reason }) => status !== "paused" || pause_reason !== "conflict",
  );
}

export function allPaused(folders: readonly SyncFolder[]): boolean {
  const pausable = pausableFolders(folders);
  return pausable.length > 0 && pausable.every(({ status }) => status === "paused");
}

/** The calls that pause or resume everything, without those that would change nothing. */
export function pauseRequests(
  folders: readonly SyncFolder[],
  pause: boolean,
): ParamsOf<"sync.UpdateSyncFolder">[] {
  return pausableFolders(folders)
    .filter(({ status }) => (status === "paused") !== pause)
    .map(({ sync_folder_id }) =>
      pause ? { sync_folder_id, status: "paused" } : { sync_folder_id, resume: true },
    );
}

/** One after another; the first failure leaves the rest as they are. */
export async function pauseAll(
  api: Pick<ApiClient, "call">,
  folders: readonly SyncFolder[],
  pause: boolean,
): Promise<void> {
  for (const request of pauseRequests(folders, pause)) {
    const { sync_folder_id } = request;
    await saveSetting<Pick<SyncFolder, "status">>({
      save: () => api.call("sync.UpdateSyncFolder", request),
      read: async () => {
        const { folders = [] } = await api.call("sync.ListSyncFolders", {});
        return folders.find((folder) => folder.sync_folder_id === sync_folder_id);
      },
      isSaved: ({ status }) => (status === "paused") === pause,
    });
  }
}
