import type { KeyedMsg } from "@/common/format/keyedMsg";
import type { Machine, MachinePolicy } from "@/core/contract/machine";
import { ownValue } from "@/core/ownValue";
import type { IconName } from "@/design";
import { textKey } from "@/i18n/textKey";

const isCloud = ({ kind }: Machine) => kind === "cloud_vm";

/** Without revoked ones; cloud computers first, and then by name. */
export function visibleMachines(machines: readonly Machine[] = []): Machine[] {
  return machines
    .filter(({ status, revoked_at }) => status !== "revoked" && !revoked_at)
    .sort(
      (a, b) =>
        Number(isCloud(b)) - Number(isCloud(a)) || (a.name ?? "").localeCompare(b.name ?? ""),
    );
}

export const machineOnline = ({ status }: Machine): boolean => status === "online";

export const machineIcon = (machine: Machine): IconName =>
  isCloud(machine) ? "desktop" : "laptop";

const PLATFORMS = { macos: "macOS", linux: "Linux", windows: "Windows" };

/** System and client, as in "macOS 26.1 · v2.8.1"; possibly empty. */
export function machineSub(machine: Machine): string {
  const { os_name, os_version, platform = "", client_version } = machine;
  const system = os_name
    ? [os_name, os_version].filter(Boolean).join(" ")
    : ownValue(PLATFORMS, platform);
  return [system, client_version && `v${client_version}`].filter(Boolean).join(" · ");
}

const STATUS = {
  online: textKey("Online"),
  offline: textKey("Offline"),
  retained: textKey("Stopped"),
  revoked: textKey("Removed"),
};

export const machineStatusKey = ({ status = "" }: Machine): string =>
  ownValue(STATUS, status) ?? STATUS.offline;

/** The cloud computer belongs to the plan and goes with it. */
export const canRemove = (machine: Machine): boolean => !isCloud(machine);

/** Whether it can look for project folders now. */
export const scannable = ({ kind, status, capabilities, revoked_at }: Machine): boolean =>
  kind === "desktop" &&
  status === "online" &&
  !revoked_at &&
  capabilities?.includes("project_scan") === true;

const PERMISSION_CAPS = {
  full: textKey("Full access"),
  auto: textKey("Auto"),
  default: textKey("Ask first"),
};

export const permissionCapKey = ({ permission_cap = "" }: MachinePolicy): string =>
  ownValue(PERMISSION_CAPS, permission_cap) ?? textKey("No limit");

/** Where commands may run. `roots` are the folders, if the user has named some. */
export function execScopeText(policy: MachinePolicy): { key: string; roots?: string } {
  if (policy.exec_enabled === false) return { key: textKey("Execution off") };
  if (policy.exec_scope === "custom") {
    return { key: textKey("Custom folders"), roots: (policy.exec_roots ?? []).join(" · ") };
  }
  return {
    key: policy.exec_scope === "global" ? textKey("Whole device") : textKey("Project folders"),
  };
}

export function secretScopeKey(policy: MachinePolicy): KeyedMsg {
  if (policy.secret_allowlist_mode !== "list") return { key: textKey("All workspace secrets") };
  const n = policy.secret_allowlist?.length ?? 0;
  if (n === 0) return { key: textKey("No secrets sent") };
  return { key: textKey("{n} workspace secrets"), vars: { n } };
}

const SENSITIVE_PATHS = { deny: textKey("Always denied"), allow: textKey("Allowed") };

export const sensitivePathsKey = ({ sensitive_paths_mode = "" }: MachinePolicy): string =>
  ownValue(SENSITIVE_PATHS, sensitive_paths_mode) ?? textKey("Confirm each time");

/** Only the names: the values may be secrets. */
export const envNames = ({ env_overrides = {} }: MachinePolicy): string[] =>
  Object.keys(env_overrides).sort();
