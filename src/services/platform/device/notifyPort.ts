import type { PushController, PushPermission } from "./push";

type Permission = "granted" | "denied" | "default";

/** Notifications as clients on every kind of device offer them. */
export type NotifyPort = {
  permission(): Promise<Permission>;
  requestPermission(): Promise<Permission>;
  /** A phone shows what the service sends; the app adds nothing. */
  show(): void;
  setBadge(count: number): void;
  openSystemSettings(): Promise<void>;
};

const permissionOf = ({ status }: PushPermission): Permission =>
  status === "undetermined" ? "default" : status;

export function notifyPort(push: PushController): NotifyPort {
  return {
    permission: async () => permissionOf(push.permission() ?? (await push.refreshPermission())),
    requestPermission: async () => permissionOf(await push.requestPermission()),
    show: () => {},
    setBadge: (count) => push.setBadge(count),
    openSystemSettings: () => push.openSettings(),
  };
}
