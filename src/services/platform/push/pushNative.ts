import type { PushPermission } from "./pushPort";

/** A notification as the system's kit reports it, as far as the app reads it. */
export type SystemNotification = {
  request: {
    identifier: string;
    content: { title?: string | null; data?: unknown };
    trigger?: unknown;
  };
};

/** What the app asks of the system about notifications. */
export type PushNative = {
  readonly os: string;
  getPermission(): Promise<PushPermission>;
  requestPermission(): Promise<PushPermission>;
  /** Hears that the user may have changed the permission outside the app. */
  onPermissionChange(listener: () => void): () => void;
  /** Where the service's pushes reach this device; nothing where it can't be pushed to. */
  getDeviceToken(): Promise<string | undefined>;
  onDeviceToken(listener: (token: string) => void): () => void;
  /** Cuts off all pushes, without the service, until somebody asks for a token again. */
  stopPushes(): Promise<unknown>;
  setBadge(count: number): Promise<unknown>;
  openSettings(): Promise<void>;

  /** What arrives while the app is in front sets the badge, and the system shows nothing of it. */
  keepQuietInFront(): void;
  onReceived(listener: (notification: SystemNotification) => void): () => void;
  onOpened(listener: (notification: SystemNotification) => void): () => void;
  /** What was opened last, until it is cleared: right after a start, what started the app. */
  lastOpened(): Promise<SystemNotification | undefined>;
  clearLastOpened(): void;
  /** What lies in the system's tray. */
  presented(): Promise<readonly SystemNotification[]>;
  dismiss(id: string): Promise<unknown>;
  dismissAll(): Promise<unknown>;
};

/** The device's id gives a browser, which has no address for pushes, one to play with. */
export type CreatePushNative = (deviceId: string) => PushNative;
