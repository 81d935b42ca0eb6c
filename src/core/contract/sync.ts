import { type Empty, type Entries, entry, type Open, once, repeatable } from "./entry";
import type {
  ConflictChoiceValues,
  ConflictSideValues,
  ConflictStatusValues,
  DevicePlatformValues,
  DeviceStatusValues,
  SyncChannelStateValues,
  SyncFolderStatusValues,
  SyncModeOverrideValues,
  SyncPauseReasonValues,
  SyncSettingsScopeValues,
} from "./values/sync";

/** A computer whose folders can be synced. */
export type SyncDevice = {
  device_id: string;
  /** Under which the device's own client registered it. */
  client_device_id?: string;
  name?: string;
  platform?: Open<typeof DevicePlatformValues>;
  client_version?: string;
  status?: Open<typeof DeviceStatusValues>;
};

/** How a user's folders are synced, unless a project or session says otherwise. */
export type SyncSettings = { mode?: Open<typeof SyncModeOverrideValues> };

export type SyncOverride = {
  scope?: Open<typeof SyncSettingsScopeValues>;
  /** The project or session. */
  scope_id?: string;
  mode?: Open<typeof SyncModeOverrideValues>;
};

/** One folder of a project on one device. */
export type SyncFolder = {
  sync_folder_id: string;
  project_id?: string;
  device_id?: string;
  status?: Open<typeof SyncFolderStatusValues>;
  /** "conflict" until the user has chosen between versions; nobody can resume it before. */
  pause_reason?: Open<typeof SyncPauseReasonValues>;
  /** Whether the device is there. */
  channel_state?: Open<typeof SyncChannelStateValues>;
  /** None before the first sync has finished. */
  last_synced_at?: string;
  initial_upload?: boolean;
  open_conflicts?: number;
};

/** A file that changed both on a computer and in the cloud. */
export type SyncConflict = {
  conflict_id: string;
  project_id?: string;
  sync_folder_id?: string;
  path?: string;
  /** Where the other version is kept, and whose version that is. */
  copy_path?: string;
  copy_side?: Open<typeof ConflictSideValues>;
  is_binary?: boolean;
  status?: Open<typeof ConflictStatusValues>;
};

export type ConflictChoice = (typeof ConflictChoiceValues)[number];

export const syncCalls = {
  "sync.GetSyncSettings": entry<{ params: Empty; reply: SyncSettings }>(),
  "sync.ListConflicts": entry<{
    params: { project_id?: string; status?: SyncConflict["status"] };
    reply: { conflicts?: readonly SyncConflict[] };
  }>(),
  "sync.ListDevices": entry<{ params: Empty; reply: { devices?: readonly SyncDevice[] } }>(),
  "sync.ListSyncFolders": entry<{
    params: { project_id?: string };
    reply: { folders?: readonly SyncFolder[] };
  }>(),
  "sync.ListSyncOverrides": entry<{
    params: Empty;
    reply: { overrides?: readonly SyncOverride[] };
  }>(),
  "sync.PutSyncSettings": once<{
    /** With a project its override, which "inherit" removes. */
    params: { mode: NonNullable<SyncSettings["mode"]>; project_id?: string };
    reply: SyncSettings;
  }>(),
  "sync.RegisterDevice": repeatable<{
    params: {
      client_device_id: string;
      name: string;
      platform: string;
      client_version?: string;
      hardware_key?: string;
    };
    reply: SyncDevice;
  }>("device_id"),
  "sync.ResolveConflict": repeatable<{ params: { choice: ConflictChoice }; reply: Empty }>(),
  "sync.UpdateSyncFolder": once<{
    params: { status?: "paused"; resume?: true };
    reply: Empty;
  }>(),
} satisfies Entries;
