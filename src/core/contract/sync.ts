import { type Empty, type Entries, entry, type Open } from "./entry";
import type { DevicePlatformValues, DeviceStatusValues } from "./values/sync";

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

export const syncCalls = {
  "sync.ListDevices": entry<{ params: Empty; reply: { devices?: readonly SyncDevice[] } }>(),
  "sync.RegisterDevice": entry<{
    params: {
      client_device_id: string;
      name: string;
      platform: string;
      client_version?: string;
      hardware_key?: string;
    };
    reply: SyncDevice;
  }>("device_id"),
} satisfies Entries;
