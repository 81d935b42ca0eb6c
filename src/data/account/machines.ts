import { useLoadFor } from "@/common/load/useLoadFor";
import type { LoadState } from "@/common/load/useLoadState";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import type { Machine } from "@/core/contract/machine";
import type { Session } from "@/core/contract/session";
import { ownValue } from "@/core/ownValue";
import { useServices } from "@/services/useServices";

/** The account feature that lets somebody run tasks on their own devices. */
export const LOCAL_EXEC_FEATURE = "local_exec";

/** How often an offline device is asked after, by whoever waits for it: the service doesn't tell when it is back. */
export const DEVICE_POLL_MS = 15_000;

export const isCloudComputer = ({ kind }: Machine): boolean => kind === "cloud_vm";

export const isOnline = ({ status }: Machine): boolean => status === "online";

export const isRevoked = ({ status, revoked_at }: Machine): boolean =>
  status === "revoked" || Boolean(revoked_at);

/** One of the user's own machines that is still theirs and made to run sessions. */
export const isExecDevice = (machine: Machine): boolean =>
  !isCloudComputer(machine) &&
  !isRevoked(machine) &&
  machine.capabilities?.includes("exec") === true;

/**
 * Whether the session's tools run on one of the user's own machines, and not on the cloud computer. It may
 * be led from the cloud all the same.
 */
export function isLocalExec(session: Session | undefined): boolean {
  const { tool_exec_site, control_side, run_location } = session ?? {};
  return tool_exec_site === "local_device" || (control_side || run_location) === "local";
}

const SYSTEM_NAMES = { macos: "macOS", windows: "Windows", linux: "Linux" };

/** The name of a platform or of a plan's family of systems; nothing for an unknown one. */
export const systemName = (family = ""): string | undefined => ownValue(SYSTEM_NAMES, family);

/** As in "macOS 26.1"; empty when nothing is known. */
export function osLabel({ os_name, os_version, platform }: Machine): string {
  const name = os_name?.trim() || systemName(platform);
  return [name, os_version?.trim()].filter(Boolean).join(" ");
}

/** The machine that was there most recently; the first of several, and any rather than none. */
export function lastSeenMachine<Seen extends Pick<Machine, "last_seen_at">>(
  machines: readonly Seen[],
): Seen | undefined {
  const seenAt = ({ last_seen_at }: Seen) =>
    Date.parse(last_seen_at ?? "") || Number.NEGATIVE_INFINITY;
  let latest: Seen | undefined;
  for (const machine of machines) {
    if (!latest || seenAt(machine) > seenAt(latest)) latest = machine;
  }
  return latest;
}

/** One machine. It is asked for again when the workspace changes, and stays known meanwhile. */
export function useMachine(
  machineId: string | undefined,
  workspaceId: string | undefined,
): LoadState<Machine> {
  const { api } = useServices();
  const machine = useLoadFor(machineId || undefined, (machine_id) =>
    api.call("machine.GetMachine", { machine_id, workspace_id: workspaceId }),
  );
  useReloadOnChange(machine, workspaceId);
  return machine;
}
