import { MINUTE } from "@/common/format/times";
import type { Machine } from "@/core/contract/machine";
import type { ZhEnMsg } from "@/core/pair";
import { isCloudComputer, isRevoked } from "@/data/account/machines";
import type { IconName } from "@/design";
import { textKey } from "@/i18n/textKey";

/** The cloud computer, and the user's own computers; phones are neither. */
export function splitMachines(machines: readonly Machine[] | undefined): {
  cloud: Machine | undefined;
  local: readonly Machine[];
} {
  const present = (machines ?? []).filter((machine) => !isRevoked(machine));
  return {
    cloud: present.find(isCloudComputer),
    local: present.filter((machine) => !isCloudComputer(machine) && machine.kind !== "mobile"),
  };
}

const isServer = ({ kind }: Machine) => kind === "server" || kind === "appliance";

export function deviceIcon(machine: Machine): IconName {
  if (isCloudComputer(machine)) return "client-cloud";
  if (isServer(machine)) return "server";
  if (machine.kind === "mobile") return "phone";
  return machine.platform === "macos" ? "laptop" : "desktop";
}

/** For `t`. */
export function deviceType(machine: Machine): string {
  if (isServer(machine)) return textKey("Server");
  return machine.platform === "macos" ? textKey("Laptop") : textKey("Desktop PC");
}

/** When a device that is away was last there. */
export function lastSeenLabel(lastSeenAt: string | undefined, now: number): ZhEnMsg {
  const at = Date.parse(lastSeenAt ?? "");
  if (Number.isNaN(at)) return { en: "Offline", zh: "离线" };
  const minutes = Math.floor(Math.max(0, now - at) / MINUTE);
  if (minutes < 1) return { en: "Last seen just now", zh: "刚刚在线" };
  if (minutes < 60) return { en: `Last seen ${minutes}m ago`, zh: `${minutes} 分钟前在线` };
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return { en: `Last seen ${hours}h ago`, zh: `${hours} 小时前在线` };
  const days = Math.floor(hours / 24);
  return { en: `Last seen ${days}d ago`, zh: `${days} 天前在线` };
}
