import { type Empty, type Entries, entry, type Open } from "./entry";
import type {
  MachineCapabilityValues,
  MachineKindValues,
  MachinePlatformValues,
  MachineStatusValues,
  ProjectScanErrorReasonValues,
  ProjectScanStatusValues,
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
  "machine.GetProjectScan": entry<{ params: Empty; reply: ProjectScan }>("scan_id"),
  "machine.ListMachines": entry<{
    params: { workspace_id?: string };
    reply: { machines?: readonly Machine[] };
  }>(),
  /** Makes projects of these folders a moment later. */
  "machine.RequestProjectImport": entry<{
    params: { paths: readonly string[] };
    reply: Empty;
  }>(),
  "machine.RequestProjectScan": entry<{
    params: { workspace_id?: string };
    reply: ProjectScan;
  }>("scan_id"),
  "machine.RevokeMachine": entry<{ params: { reason?: string }; reply: Empty }>(),
} satisfies Entries;
