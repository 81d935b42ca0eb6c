import { type Empty, type Entries, entry, type Open, once, repeatable } from "./entry";
import type {
  ExecRecordResultValues,
  ExecScopeValues,
  MachineCapabilityValues,
  MachineKindValues,
  MachinePlatformValues,
  MachineStatusValues,
  PermissionCapValues,
  ProjectScanErrorReasonValues,
  ProjectScanStatusValues,
  SecretAllowlistModeValues,
  SensitivePathsModeValues,
} from "./values/machines";

/** A computer that runs tasks. */
export type Machine = {
  machine_id: string;
  kind?: Open<typeof MachineKindValues>;
  name?: string;
  /** The same in all records of one physical device. */
  device_id?: string;
  status?: Open<typeof MachineStatusValues>;
  revoked_at?: string;
  capabilities?: readonly Open<typeof MachineCapabilityValues>[];
  /** False where running tasks was turned off. */
  exec_enabled?: boolean;
  last_seen_at?: string;
  os_name?: string;
  os_version?: string;
  client_version?: string;
  platform?: Open<typeof MachinePlatformValues>;
};

/** What agents may do on a machine. It is changed on the machine itself. */
export type MachinePolicy = {
  exec_enabled?: boolean;
  exec_scope?: Open<typeof ExecScopeValues>;
  /** The folders of the scope "custom". */
  exec_roots?: readonly string[];
  /** Absent where sessions may have any permission. */
  permission_cap?: Open<typeof PermissionCapValues>;
  secret_allowlist_mode?: Open<typeof SecretAllowlistModeValues>;
  /** The names that the mode "list" lets through. */
  secret_allowlist?: readonly string[];
  sensitive_paths_mode?: Open<typeof SensitivePathsModeValues>;
  /** By name. The values may be secrets, so nothing reads them. */
  env_overrides?: Readonly<Record<string, unknown>>;
};

/** Something that an agent did on a machine. */
export type ExecRecord = {
  record_id: string;
  /** "exec" for a command, else what was done with a file. */
  op?: string;
  summary?: string;
  exit_code?: number;
  result?: Open<typeof ExecRecordResultValues>;
  started_at: string;
  cwd?: string;
};

/** What runs on a machine now. */
export type ExecStatus = { exec_channels?: number; background_processes?: number };

/** A search for project folders on a machine. */
export type ProjectScan = {
  scan_id: string;
  status?: Open<typeof ProjectScanStatusValues>;
  /** Why it failed. */
  error_reason?: Open<typeof ProjectScanErrorReasonValues>;
  projects?: readonly ScannedProject[];
};

export type ScannedProject = {
  /** The folder on the machine. */
  path: string;
  name?: string;
  /** Present once the folder is a project. */
  imported_project_id?: string;
};

export const machineCalls = {
  "machine.GetMachine": entry<{ params: { workspace_id?: string }; reply: Machine }>("machine_id"),
  "machine.GetMachinePolicy": entry<{
    params: { workspace_id: string };
    reply: MachinePolicy;
  }>(),
  "machine.GetProjectScan": entry<{ params: Empty; reply: ProjectScan }>("scan_id"),
  /** The newest come first. */
  "machine.ListExecRecords": entry<{
    params: { workspace_id: string; cursor?: string; limit?: number };
    reply: { items?: readonly ExecRecord[]; next_cursor?: string; status?: ExecStatus };
  }>(),
  "machine.ListMachines": entry<{
    params: { workspace_id?: string };
    reply: { machines?: readonly Machine[] };
  }>(),
  /** Makes projects of these folders a moment later. */
  "machine.RequestProjectImport": repeatable<{
    params: { paths: readonly string[] };
    reply: Empty;
  }>(),
  /** Each looks anew. */
  "machine.RequestProjectScan": once<{
    params: { workspace_id?: string };
    reply: ProjectScan;
  }>("scan_id"),
  "machine.RevokeMachine": repeatable<{ params: { reason?: string }; reply: Empty }>(),
} satisfies Entries;
