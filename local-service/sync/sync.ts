import type { SyncConflict, SyncFolder, SyncOverride, SyncSettings } from "@/core/contract/sync";
import { isoTime } from "../clock";
import { ServiceError } from "../serviceError";

/** What one user's computers keep in sync with the cloud, and where both sides differ. */
export class Sync {
  mode: NonNullable<SyncSettings["mode"]> = "auto";
  folders: readonly SyncFolder[] = [];
  conflicts: readonly SyncConflict[] = [];
  private readonly modes = new Map<string, NonNullable<SyncOverride["mode"]>>();

  get overrides(): SyncOverride[] {
    return [...this.modes].map(([scope_id, mode]) => ({ scope: "project", scope_id, mode }));
  }

  override(projectId: string, mode: NonNullable<SyncOverride["mode"]>): void {
    if (mode === "inherit") this.modes.delete(projectId);
    else this.modes.set(projectId, mode);
  }

  changeFolder(id: string, fields: Partial<SyncFolder>): void {
    const folder = this.folders.find(({ sync_folder_id }) => sync_folder_id === id);
    if (!folder) throw new ServiceError("NOT_FOUND");
    if (folder.pause_reason === "conflict") throw new ServiceError("CONFLICT");
    this.setFolder(id, fields);
  }

  /** Both sides have changed a file: its folder rests until the user has chosen. */
  raise(conflict: SyncConflict): void {
    this.conflicts = [...this.conflicts, { status: "open", ...conflict }];
    this.setFolder(conflict.sync_folder_id, { status: "paused", pause_reason: "conflict" });
  }

  /** What was chosen is the computer’s business: it has both versions. */
  choose(id: string): SyncConflict {
    const conflict = this.conflicts.find(({ conflict_id }) => conflict_id === id);
    if (!conflict) throw new ServiceError("NOT_FOUND");
    if (conflict.status !== "open") throw new ServiceError("CONFLICT");
    this.setConflict(id, { status: "resolving" });
    return conflict;
  }

  /** The computer applies what was chosen. Its folder syncs again unless a choice is still open. */
  apply(folderId: string, now: number): boolean {
    const own = this.conflicts.filter(({ sync_folder_id }) => sync_folder_id === folderId);
    if (own.some(({ status }) => status === "open")) return false;
    for (const { conflict_id } of own) this.setConflict(conflict_id, { status: "resolved" });
    this.setFolder(folderId, {
      status: "syncing",
      pause_reason: undefined,
      last_synced_at: isoTime(now),
    });
    return true;
  }

  private setFolder(id: string | undefined, fields: Partial<SyncFolder>): void {
    this.folders = this.folders.map((folder) =>
      folder.sync_folder_id === id ? { ...folder, ...fields } : folder,
    );
  }

  private setConflict(id: string, fields: Partial<SyncConflict>): void {
    this.conflicts = this.conflicts.map((conflict) =>
      conflict.conflict_id === id ? { ...conflict, ...fields } : conflict,
    );
  }
}
