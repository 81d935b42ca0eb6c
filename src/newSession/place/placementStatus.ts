/*
 * Decides whether a host can take a session and whether a project can be worked in, and derives
 * from that the preferred host, what may be chosen and whether a message may be sent. Host and
 * folder are judged apart: hostStatus looks at a pair of host and project, folderStatus at the
 * project alone. Facts that haven't loaded yet don't block, so an answer may change as lists
 * arrive. The functions only read the context they are given.
 */
import type { Project } from "@/core/contract/project";
import { ownValue } from "@/core/ownValue";
import { isExecDevice, isOnline, isRevoked } from "@/data/account/machines";
import { isLocalOnly } from "@/data/projects/projectFacts";
import { CLOUD_HOST, LOCAL_HOST } from "@/services/remembered/hosts";
import { deviceHost, deviceMachine, isHere, machineIn, normalizeHost } from "./devices";
import {
  devicesOpen,
  type NewSessionContext,
  type NewSessionSelection,
  projectIn,
} from "./placementContext";

export type HostBlock =
  | "project_local_only"
  | "no_local"
  | "feature_off"
  | "removed"
  | "offline"
  | "exec_disabled"
  | "not_on_device"
  | "harness_unsupported";

export type FolderBlock =
  "missing" | "no_device" | "device_removed" | "device_unknown" | "feature_off";

export type PlacementStatus<Block> = { block: Block | null; offline: boolean };

export type SendState =
  | { ok: true }
  | { ok: false; reason: "folder_unavailable"; folder: FolderBlock }
  | { ok: false; reason: "device_offline" | "host_unavailable" };

type ProjectId = string | null | undefined;

export const LOCAL_EXEC_HARNESSES: readonly string[] = ["claude_code", "codex"];

/**
 * No harness chosen yet passes, and so does an absent localExec; only an explicit false forbids a
 * listed harness.
 */
export const harnessCanExecOnDevice = ({ harness, localExec }: NewSessionContext): boolean =>
  !harness || (LOCAL_EXEC_HARNESSES.includes(harness) && localExec !== false);

/**
 * Why a host can't take a session in that project. Of several reasons the most important is
 * returned.
 */
export function hostStatus(
  ctx: NewSessionContext,
  host: string,
  projectId?: ProjectId,
): PlacementStatus<HostBlock> {
  // Normalizing comes first, so that the machine id of the cloud computer or of this device
  // reaches the branch for its name.
  const block = hostBlock(ctx, normalizeHost(ctx, host), projectIn(ctx, projectId));
  return { block, offline: block === "offline" };
}

/**
 * The order of the checks is the order of importance, as the first match is returned. Moving one
 * changes which reason the user sees.
 */
function hostBlock(ctx: NewSessionContext, host: string, project?: Project): HostBlock | null {
  if (host === CLOUD_HOST) return project && isLocalOnly(project) ? "project_local_only" : null;
  if (host === LOCAL_HOST) {
    const { local, deviceId } = ctx.here;
    if (!local) return "no_local";
    const machineId = deviceMachine(ctx, deviceId)?.machine_id;
    // For this device only the project's location counts; the account feature, online state and
    // harness are not looked at.
    return project && !isOn(ctx, project, deviceId, machineId) ? "not_on_device" : null;
  }
  if (!devicesOpen(ctx)) return "feature_off";
  // This must come before the lookup, or each device would count as removed while the list is
  // loading.
  if (!ctx.machines) return null;
  const machine = machineIn(ctx, host);
  if (!machine || !isExecDevice(machine)) return "removed";
  if (!isOnline(machine)) return "offline";
  if (machine.exec_enabled === false || ctx.execDisabled?.has(host)) return "exec_disabled";
  if (project && !isOn(ctx, project, machine.device_id, host)) return "not_on_device";
  return harnessCanExecOnDevice(ctx) ? null : "harness_unsupported";
}

/** A local project lies on its device, one in the cloud wherever it has a copy. */
function isOn(ctx: NewSessionContext, project: Project, deviceId?: string, machineId?: string) {
  // The Boolean test keeps an unknown device from matching a project that names none, since
  // undefined equals undefined.
  if (isLocalOnly(project)) return Boolean(deviceId) && deviceId === project.local_device_id;
  const holders = ownValue(ctx.replicas ?? {}, project.project_id);
  // No entry means unchecked and counts as present, whereas an empty list means no holder and
  // blocks.
  return !holders || holders.some((holder) => holder === machineId);
}

/** Why a project can't be worked in. Being offline is only reported: it may be chosen all the same. */
export function folderStatus(
  ctx: NewSessionContext,
  projectId?: ProjectId,
): PlacementStatus<FolderBlock> {
  const status = (block: FolderBlock | null, offline = false) => ({ block, offline });
  if (!projectId || !ctx.projects) return status(null);
  const project = projectIn(ctx, projectId);
  if (!project) return status("missing");
  if (!isLocalOnly(project)) return status(null);
  if (!project.local_device_id) return status("no_device");
  if (isHere(ctx, project.local_device_id)) return status(null);
  if (!devicesOpen(ctx)) return status("feature_off");
  if (!ctx.machines) return status(null);
  // After a failed load the list is empty, so without this check the device would be reported as
  // removed.
  if (ctx.machinesFailed) return status("device_unknown");
  const machine = deviceMachine(ctx, project.local_device_id);
  return machine && !isRevoked(machine)
    ? status(null, !isOnline(machine))
    : status("device_removed");
}

/** The host that a project belongs to; undefined for a local one whose device is gone. */
export function folderHome(ctx: NewSessionContext, projectId?: ProjectId): string | undefined {
  const project = projectIn(ctx, projectId);
  if (!project) return CLOUD_HOST;
  // A cloud project may name a device as well. It is preferred only while nothing blocks it;
  // otherwise the project goes to the cloud.
  const device = deviceHost(ctx, project.local_device_id);
  if (isLocalOnly(project)) return device;
  return device && !hostStatus(ctx, device, projectId).block ? device : CLOUD_HOST;
}

export const preferredHost = (ctx: NewSessionContext, projectId?: ProjectId): string =>
  folderHome(ctx, projectId) ?? CLOUD_HOST;

/** A local project has no other place, so its device can be chosen while it is offline. */
export function hostSelectable(
  ctx: NewSessionContext,
  host: string,
  projectId?: ProjectId,
): boolean {
  const { block, offline } = hostStatus(ctx, host, projectId);
  if (!offline) return !block;
  const project = projectIn(ctx, projectId);
  // Only the record that deviceHost settles on qualifies. For a project on "dev_desk" with an
  // online record "desk", its older offline record can't be chosen.
  return Boolean(project && isLocalOnly(project) && folderHome(ctx, projectId) === host);
}

export function newSessionSendState(ctx: NewSessionContext, sel: NewSessionSelection): SendState {
  // The folder is checked first, so a project whose device was removed is reported as such and not
  // as a fault of the selected host.
  const folder = folderStatus(ctx, sel.projectId).block;
  if (folder) return { ok: false, reason: "folder_unavailable", folder };
  const { block, offline } = hostStatus(ctx, sel.host, sel.projectId);
  if (!block) return { ok: true };
  // Being choosable isn't enough to send: the offline device of a local project can be selected
  // but still ends here.
  return { ok: false, reason: offline ? "device_offline" : "host_unavailable" };
}
