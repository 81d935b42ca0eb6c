import type { SyncDevice } from "@/core/contract/sync";
import type { Random } from "../random";
import { ServiceError } from "../serviceError";

/** The computers of one user whose folders can be synced. */
export class SyncDevices {
  all: SyncDevice[] = [];

  constructor(private readonly random: Random) {}

  /** A client that registers again is the same device. */
  register(facts: Omit<SyncDevice, "device_id" | "status">): SyncDevice {
    const known = this.all.find((device) => device.client_device_id === facts.client_device_id);
    if (known?.status === "revoked") {
      throw new ServiceError("CONFLICT", { reason: "device_revoked" });
    }
    const device: SyncDevice = {
      device_id: known?.device_id ?? this.random.id("dev"),
      status: "active",
      ...facts,
    };
    this.all = [...this.all.filter((other) => other !== known), device];
    return device;
  }
}
