/** What the service says with a notification. */
export type PushData = {
  notification_id?: string;
  /** The notice's target. */
  ref?: string;
  kind?: string;
  category?: string;
  count?: number;
  /** Takes the notifications of this target away. */
  dismiss_ref?: string;
  badge?: number;
};

export type PushEvent = {
  id: string;
  payload: PushData;
  title?: string;
  /** The notification started the app. */
  coldStart?: boolean;
};

export type PushPermission = {
  status: "granted" | "denied" | "undetermined";
  canAskAgain: boolean;
};

export type PushController = {
  /** Null until it was first read. */
  permission(): PushPermission | null;
  subscribe(listener: () => void): () => void;
  refreshPermission(): Promise<PushPermission>;
  requestPermission(): Promise<PushPermission>;
  openSettings(): Promise<void>;
  setBadge(count: number): void;
};

export type PushEvents = {
  onOpen(listener: (event: PushEvent) => void): () => void;
  onReceive(listener: (event: PushEvent) => void): () => void;
};

export type PushPort = { controller: PushController; events: PushEvents };

const DENIED: PushPermission = { status: "denied", canAskAgain: false };

/** Stands in until the app can be notified: no permission, no events. */
export const silentPush: PushPort = {
  controller: {
    permission: () => DENIED,
    subscribe: () => () => {},
    refreshPermission: async () => DENIED,
    requestPermission: async () => DENIED,
    openSettings: async () => {},
    setBadge: () => {},
  },
  events: { onOpen: () => () => {}, onReceive: () => () => {} },
};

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
