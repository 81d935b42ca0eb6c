/*
 * Supplies the icons for places. A machine that is neither the cloud computer nor of kind "server"
 * gets the desktop icon, whatever its kind.
 */
import type { Machine } from "@/core/contract/machine";
import { isCloudComputer } from "@/data/account/machines";
import type { IconName } from "@/design";

/** By `projectKind`. */
export const KIND_ICONS = {
  github: "github",
  cloud: "client-cloud",
  local: "folder",
} as const satisfies Record<string, IconName>;

/** Without a machine it is the cloud computer. */
export function whereIcon(machine?: Machine): IconName {
  if (!machine || isCloudComputer(machine)) return "client-cloud";
  return machine.kind === "server" ? "server" : "desktop";
}
