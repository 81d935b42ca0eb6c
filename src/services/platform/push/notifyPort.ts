import type { PushController, PushPermission } from "./pushPort";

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

const toPortPermission = (status: PushPermission["status"]): Permission =>
  status === "undetermined" ? "default" : status;

export function notifyPort(push: Omit<PushController, "idle">): NotifyPort {
  return {
    permission: async () =>
      toPortPermission((push.permission() ?? (await push.refreshPermission())).status),
    requestPermission: async () => toPortPermission((await push.requestPermission()).status),
    show: () => {},
    setBadge: (count) => push.setBadge(count),
    openSystemSettings: () => push.openSettings(),
  };
}
