/*
 * Builds the lists of hosts and folders that can be offered for a new session. Each entry takes
 * its block and offline state from placementStatus, so a list and the check before sending follow
 * the same rules. What could not run at all is left out, while what is blocked for now stays in
 * the list with its reason.
 */
import { isExecDevice } from "@/data/account/machines";
import { CLOUD_HOST, LOCAL_HOST } from "@/services/remembered/hosts";
import { isThisDevice } from "./devices";
import { devicesOpen, type NewSessionContext } from "./placementContext";
import {
  type FolderBlock,
  folderStatus,
  type HostBlock,
  hostSelectable,
  hostStatus,
} from "./placementStatus";

export type HostOption = {
  host: string;
  kind: "cloud" | "local" | "device";
  machineId?: string;
  disabled: boolean;
  /** Also on an option that can be chosen, such as the offline device of a local project. */
  reason?: HostBlock;
  offline: boolean;
};

export type FolderOption = {
  /** Null for no project. */
  projectId: string | null;
  disabled: boolean;
  reason?: FolderBlock;
  offline: boolean;
};

export function newSessionHostOptions(
  ctx: NewSessionContext,
  projectId?: string | null,
): HostOption[] {
  const option = (host: string, kind: HostOption["kind"]): HostOption => {
    const { block, offline } = hostStatus(ctx, host, projectId);
    // The optional keys are spread in only when they apply, so an unblocked option has no reason
    // key instead of one that is undefined.
    return {
      host,
      kind,
      ...(kind === "device" && { machineId: host }),
      disabled: !hostSelectable(ctx, host, projectId),
      ...(block && { reason: block }),
      offline,
    };
  };
  // Without the feature no device is listed, rather than each one being shown as blocked. A list
  // that hasn't arrived counts as empty.
  const machines = devicesOpen(ctx) ? (ctx.machines ?? []) : [];
  return [
    option(CLOUD_HOST, "cloud"),
    ...(ctx.here.local ? [option(LOCAL_HOST, "local")] : []),
    ...machines
      .filter((machine) => isExecDevice(machine) && !isThisDevice(ctx, machine))
      .map((machine) => option(machine.machine_id, "device")),
  ];
}

/** A local project that names no device could never run, and isn't offered at all. */
export function newSessionFolderOptions(ctx: NewSessionContext): FolderOption[] {
  // The leading null is the choice of no project; folderStatus never blocks it, so it can always
  // be picked.
  return [null, ...(ctx.projects ?? []).map((project) => project.project_id)]
    .map((projectId): FolderOption => {
      const { block, offline } = folderStatus(ctx, projectId);
      // Being offline doesn't disable a folder; only a block does.
      return { projectId, disabled: block !== null, ...(block && { reason: block }), offline };
    })
    .filter(({ reason }) => reason !== "no_device");
}
