import { ConflictChoiceValues, SyncModeOverrideValues } from "@/core/contract/values/sync";
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { flag, invalid, oneOf, optionalText, requiredText } from "../params";

/** How long an online computer takes to apply a choice, at a human pace. */
const APPLY_MS = 4000;

const settingsChanged = ({ hub }: LocalService, userId: string) =>
  hub.tellUser(userId, "sync.settings_changed", {});

export const syncOperations = defineOperations({
  "sync.GetSyncSettings": ({ sync }, { user_id }) => ({ mode: sync.of(user_id).mode }),

  "sync.PutSyncSettings"(service, { user_id }, params) {
    const own = service.sync.of(user_id);
    const mode = oneOf(params, "mode", SyncModeOverrideValues);
    const projectId = optionalText(params, "project_id");
    if (projectId) own.override(service.projects.get(user_id, projectId).record.project_id, mode);
    else own.mode = mode;
    settingsChanged(service, user_id);
    return { mode: own.mode };
  },

  "sync.ListSyncOverrides": ({ sync }, { user_id }) => ({ overrides: sync.of(user_id).overrides }),

  "sync.ListSyncFolders"({ sync, machines }, { user_id }, params) {
    const projectId = optionalText(params, "project_id");
    const { folders, conflicts } = sync.of(user_id);
    const online = new Set(
      machines
        .of(user_id)
        .all.flatMap(({ status, device_id }) => (status === "online" ? device_id : [])),
    );
    return {
      folders: folders
        .filter(({ project_id }) => projectId === undefined || project_id === projectId)
        .map((folder) => ({
          ...folder,
          channel_state: online.has(folder.device_id) ? "connected" : "disconnected",
          open_conflicts: conflicts.filter(
            ({ sync_folder_id, status }) =>
              sync_folder_id === folder.sync_folder_id && status === "open",
          ).length,
        })),
    };
  },

  "sync.UpdateSyncFolder"(service, { user_id }, params) {
    const id = requiredText(params, "sync_folder_id");
    const pause = optionalText(params, "status") === "paused";
    if (!pause && !flag(params, "resume")) throw invalid(params, "status");
    service.sync
      .of(user_id)
      .changeFolder(
        id,
        pause
          ? { status: "paused", pause_reason: "user" }
          : { status: "syncing", pause_reason: undefined },
      );
    settingsChanged(service, user_id);
  },

  "sync.ListConflicts"({ sync }, { user_id }, params) {
    const projectId = optionalText(params, "project_id");
    const status = optionalText(params, "status");
    const conflicts = sync
      .of(user_id)
      .conflicts.filter((one) => projectId === undefined || one.project_id === projectId)
      .filter((one) => status === undefined || one.status === status);
    return { conflicts };
  },

  "sync.ResolveConflict"(service, { user_id }, params) {
    oneOf(params, "choice", ConflictChoiceValues);
    resolveConflict(service, user_id, requiredText(params, "conflict_id"));
  },

  /** The account's machines, and computers that have registered themselves. */
  "sync.ListDevices"({ syncDevices, machines }, { user_id }) {
    const own = machines.of(user_id).all.filter(({ kind }) => kind !== "cloud_vm");
    const known = own.map(({ device_id, machine_id, name, platform, status }) => ({
      device_id: device_id ?? machine_id,
      name,
      platform,
      status: status === "revoked" ? "revoked" : "active",
    }));
    return { devices: [...known, ...syncDevices.of(user_id).all] };
  },

  "sync.RegisterDevice"({ syncDevices }, { user_id }, params) {
    const version = optionalText(params, "client_version");
    return syncDevices.of(user_id).register({
      client_device_id: requiredText(params, "client_device_id"),
      name: requiredText(params, "name"),
      platform: requiredText(params, "platform"),
      ...(version === undefined ? {} : { client_version: version }),
    });
  },
});

export function resolveConflict(service: LocalService, userId: string, conflictId: string): void {
  const { sync, machines, clock, hub, pace } = service;
  const own = sync.of(userId);
  const { sync_folder_id = "", project_id } = own.choose(conflictId);
  const told = { conflict_id: conflictId, project_id };
  hub.tellUser(userId, "sync.conflict_resolved", told);
  const folder = own.folders.find((one) => one.sync_folder_id === sync_folder_id);
  const machine = machines.of(userId).all.find(({ device_id }) => device_id === folder?.device_id);
  if (machine?.status !== "online") return;
  clock.scheduler.setTimeout(() => {
    if (own.apply(sync_folder_id, clock.wall()))
      hub.tellUser(userId, "sync.conflict_resolved", told);
  }, APPLY_MS * pace);
}
