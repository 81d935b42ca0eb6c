import { type Empty, type Entries, entry, type Open } from "./entry";
import type {
  MachineCapabilityValues,
  MachineKindValues,
  MachinePlatformValues,
  MachineStatusValues,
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

export const machineCalls = {
  "machine.GetMachine": entry<{ params: { workspace_id?: string }; reply: Machine }>("machine_id"),
  "machine.ListMachines": entry<{
    params: { workspace_id?: string };
    reply: { machines?: readonly Machine[] };
  }>(),
  "machine.RevokeMachine": entry<{ params: { reason?: string }; reply: Empty }>(),
} satisfies Entries;
