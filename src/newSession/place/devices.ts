import type { Machine } from "@/core/contract/machine";
import {
  isCloudComputer,
  isExecDevice,
  isOnline,
  isRevoked,
  lastSeenMachine,
} from "@/data/account/machines";
import { CLOUD_HOST, LOCAL_HOST } from "@/services/remembered/hosts";
import type { NewSessionContext } from "./placementContext";

export const isHere = ({ here }: NewSessionContext, deviceId: string | undefined) =>
  here.local && Boolean(deviceId) && deviceId === here.deviceId;

export const isThisDevice = (ctx: NewSessionContext, machine: Machine) =>
  !isCloudComputer(machine) && isHere(ctx, machine.device_id);

export const machineIn = (ctx: NewSessionContext, machineId: string) =>
  ctx.machines?.find((machine) => machine.machine_id === machineId);

/** A device that was set up more than once has several records: the best of them. */
export function deviceMachine(
  ctx: NewSessionContext,
  deviceId: string | undefined,
): Machine | undefined {
  if (!deviceId) return undefined;
  const records = (ctx.machines ?? []).filter(
    (machine) => !isCloudComputer(machine) && machine.device_id === deviceId,
  );
  return records.find(isOnline) ?? records.find((machine) => !isRevoked(machine)) ?? records[0];
}

/** The cloud computer and this device have machine ids too; as hosts they go by their names. */
export function normalizeHost(ctx: NewSessionContext, host: string): string {
  const machine = machineIn(ctx, host);
  if (!machine) return host;
  if (isCloudComputer(machine)) return CLOUD_HOST;
  return isThisDevice(ctx, machine) ? LOCAL_HOST : host;
}

/** The host that stands for a device, online or not. */
export function deviceHost(
  ctx: NewSessionContext,
  deviceId: string | undefined,
): string | undefined {
  if (isHere(ctx, deviceId)) return LOCAL_HOST;
  const machine = deviceMachine(ctx, deviceId);
  return machine && !isRevoked(machine) ? machine.machine_id : undefined;
}

/**
 * The devices worth listing. Of several records with one kind and name those that are online count,
 * else the one seen last; the selected one always does.
 */
export function whereDevices(machines: readonly Machine[], selectedHost?: string): Machine[] {
  const devices = machines.filter(isExecDevice);
  return devices.filter((device) => {
    if (isOnline(device) || device.machine_id === selectedHost) return true;
    const namesakes = devices.filter(
      ({ kind, name }) => kind === device.kind && name?.trim() === device.name?.trim(),
    );
    return !namesakes.some(isOnline) && lastSeenMachine(namesakes) === device;
  });
}
