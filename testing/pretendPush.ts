import type { PushNative, SystemNotification } from "@/services/platform/push/pushNative";
import type { PushData, PushPermission } from "@/services/platform/push/pushPort";

type Push = { id: string; title?: string; wb?: PushData | string };

const notificationOf = ({ id, title, wb }: Push): SystemNotification => ({
  request: { identifier: id, content: { title, data: { wb } } },
});

const GRANTED: PushPermission = { status: "granted", canAskAgain: true };

/** A phone's notifications in the test's hand: what the user allows, what arrives, what is opened. */
export class PretendPush {
  permission: PushPermission = { status: "undetermined", canAskAgain: true };
  /** What the user says when asked. */
  answer = GRANTED;
  token: string | undefined = "ab".repeat(32);
  /** Whether the system brings pushes: since the app last asked for a token. */
  reachable = false;
  badge = 0;
  /** What the system shows outside the app, by the ids. */
  readonly tray = new Map<string, SystemNotification>();
  /** Which one started the app. */
  launcher: Push | undefined;

  /** The service pushes to iPhones only. */
  constructor(public os: "ios" | "android" = "ios") {}

  private changed = () => {};
  private newToken = (_token: string) => {};
  private received = (_notification: SystemNotification) => {};
  private opened = (_notification: SystemNotification) => {};

  /** The user changes the permission in the system's settings. */
  allow(permission = GRANTED): void {
    this.permission = permission;
    this.changed();
  }
  /** A push comes while the app runs. */
  arrive(push: Push): void {
    this.received(notificationOf(push));
  }
  open(push: Push): void {
    this.opened(notificationOf(push));
  }
  renew(token: string): void {
    this.token = token;
    this.newToken(token);
  }
  show(push: Push): void {
    this.tray.set(push.id, notificationOf(push));
  }

  /** What the app is given. Each start of the app takes the place of the one before. */
  native(): PushNative {
    const phone = this;
    return {
      get os() {
        return phone.os;
      },
      getPermission: async () => phone.permission,
      async requestPermission() {
        phone.permission = phone.answer;
        return phone.permission;
      },
      onPermissionChange(listener) {
        phone.changed = listener;
        return () => {};
      },
      async getDeviceToken() {
        phone.reachable = true;
        return phone.token;
      },
      async stopPushes() {
        phone.reachable = false;
      },
      onDeviceToken(listener) {
        phone.newToken = listener;
        return () => {};
      },
      async setBadge(count) {
        phone.badge = count;
      },
      openSettings: async () => {},
      keepQuietInFront: () => {},
      onReceived(listener) {
        phone.received = listener;
        return () => {};
      },
      onOpened(listener) {
        phone.opened = listener;
        return () => {};
      },
      lastOpened: async () => phone.launcher && notificationOf(phone.launcher),
      clearLastOpened() {
        phone.launcher = undefined;
      },
      presented: async () => [...phone.tray.values()],
      dismiss: async (id) => phone.tray.delete(id),
      dismissAll: async () => phone.tray.clear(),
    };
  }
}
