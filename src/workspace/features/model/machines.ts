/*
 * Turns device and policy records into what the pages show: an ordered list, icons, text keys and
 * short lines, plus checks on what a device can do. The functions are pure and keep no state.
 * Fields may be missing or hold unknown values, and each label function has a fallback for that,
 * so a page needs no checks of its own.
 */
import type { KeyedMsg } from "@/common/format/keyedMsg";
import { byText } from "@/core/byText";
import type { Machine, MachinePolicy } from "@/core/contract/machine";
import { ownValue } from "@/core/ownValue";
import { isCloudComputer, isOnline, isRevoked, osLabel } from "@/data/account/machines";
import type { IconName } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";

/** Without revoked ones; cloud computers first, and then by name. */
export function visibleMachines(machines: readonly Machine[] = []): Machine[] {
  // `filter` makes a new array, so sorting leaves the caller's list as it was. If only `b` is a
  // cloud computer, the difference is 1 - 0 = 1 and `b` goes first; if both or neither are, it is
  // 0 and the names decide.
  return machines
    .filter((machine) => !isRevoked(machine))
    .sort(
      (a, b) =>
        Number(isCloudComputer(b)) - Number(isCloudComputer(a)) ||
        byText(a.name ?? "", b.name ?? ""),
    );
}

export const machineIcon = (machine: Machine): IconName =>
  isCloudComputer(machine) ? "desktop" : "laptop";

/** System and client, as in "macOS 26.1 · v2.8.1"; possibly empty. */
export function machineSub(machine: Machine): string {
  const { client_version } = machine;
  // Missing parts are dropped before joining, so there is no stray separator when only one of them
  // is known.
  return [osLabel(machine), client_version && `v${client_version}`].filter(Boolean).join(" · ");
}

const STATUS = {
  online: textKey("Online"),
  offline: textKey("Offline"),
  retained: textKey("Stopped"),
  revoked: textKey("Removed"),
};

/**
 * A missing or unknown status reads as offline, so a device is not called online without the
 * service saying so.
 */
export const machineStatusKey = ({ status = "" }: Machine): string =>
  ownValue(STATUS, status) ?? STATUS.offline;

/** The cloud computer belongs to the plan and goes with it. */
export const canRemove = (machine: Machine): boolean => !isCloudComputer(machine);

/** Whether it can look for project folders now. */
export const scannable = (machine: Machine): boolean =>
  machine.kind === "desktop" &&
  isOnline(machine) &&
  !isRevoked(machine) &&
  machine.capabilities?.includes("project_scan") === true;

const PERMISSION_CAPS = {
  full: textKey("Full access"),
  auto: textKey("Auto"),
  default: textKey("Ask first"),
};

/**
 * The fallback covers a missing cap as well as an unknown word.
 */
export const permissionCapKey = ({ permission_cap = "" }: MachinePolicy): string =>
  ownValue(PERMISSION_CAPS, permission_cap) ?? textKey("No limit");

/** Where commands may run. `roots` are the folders, if the user has named some. */
export function execScopeText(policy: MachinePolicy): { key: string; roots?: string } {
  // Comes first because it overrides the scope: with execution off, "global" means nothing. Only
  // an explicit false counts; a missing field leaves execution on.
  if (policy.exec_enabled === false) return { key: textKey("Execution off") };
  if (policy.exec_scope === "custom") {
    return { key: textKey("Custom folders"), roots: (policy.exec_roots ?? []).join(" · ") };
  }
  return {
    key: policy.exec_scope === "global" ? textKey("Whole device") : textKey("Project folders"),
  };
}

export function secretScopeKey(policy: MachinePolicy): KeyedMsg {
  // The list matters in "list" mode only. In another mode, or with none given, its entries are
  // ignored; in "list" mode an empty or missing list means that no secret is sent.
  if (policy.secret_allowlist_mode !== "list") return { key: textKey("All workspace secrets") };
  const n = policy.secret_allowlist?.length ?? 0;
  if (n === 0) return { key: textKey("No secrets sent") };
  return {
    key: counted(n, textKey("{n} workspace secret"), textKey("{n} workspace secrets")),
    vars: { n },
  };
}

const SENSITIVE_PATHS = { deny: textKey("Always denied"), allow: textKey("Allowed") };

/**
 * Anything other than "deny" or "allow", a missing mode included, reads as asking each time.
 */
export const sensitivePathsKey = ({ sensitive_paths_mode = "" }: MachinePolicy): string =>
  ownValue(SENSITIVE_PATHS, sensitive_paths_mode) ?? textKey("Confirm each time");

/** Only the names: the values may be secrets. */
export const envNames = ({ env_overrides = {} }: MachinePolicy): string[] =>
  Object.keys(env_overrides).sort();
