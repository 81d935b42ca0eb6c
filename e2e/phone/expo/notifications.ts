import { createHash } from "node:crypto";
import type { NativeModules, NativeSide } from "../nativeSide";
import { EventEmitter } from "./core";
import { permission } from "./permission";

const UNUSED = [
  "ExpoBackgroundNotificationTasksModule",
  "ExpoNotificationCategoriesModule",
  "ExpoNotificationChannelGroupManager",
  "ExpoNotificationScheduler",
  "ExpoNotificationsHandlerModule",
  "ExpoTopicSubscriptionModule",
];

/** The system's notifications: who may notify, the app's badge and the notification that started the app. */
export function notifications(side: NativeSide): NativeModules {
  const { device } = side;
  const { notifications: held } = device;
  const ask = permission(side);
  const emitter = new EventEmitter();
  held.press = (notification) =>
    side.engine.call(() => emitter.emit("onDidReceiveNotificationResponse", notification));
  return {
    ExpoNotificationPermissionsModule: {
      getPermissionsAsync: async () => ({
        granted: held.allowed,
        status: held.allowed ? "granted" : "undetermined",
        canAskAgain: true,
      }),
      async requestPermissionsAsync() {
        const answer = await ask();
        held.allowed = answer.granted;
        return answer;
      },
    },
    ExpoNotificationChannelManager: {
      setNotificationChannelAsync: async (id: string, channel: object) => ({ id, ...channel }),
    },
    ExpoPushTokenManager: {
      async getDevicePushTokenAsync() {
        held.reachable = true;
        return createHash("sha256").update(device.system).digest("hex").toUpperCase();
      },
      async unregisterForNotificationsAsync() {
        held.reachable = false;
      },
    },
    ExpoNotificationPresenter: {
      getPresentedNotificationsAsync: async () => held.shown,
      async dismissNotificationAsync(id: string) {
        held.shown = held.shown.filter(({ request }) => request.identifier !== id);
      },
      async dismissAllNotificationsAsync() {
        held.shown = [];
      },
    },
    ExpoBadgeModule: {
      async setBadgeCountAsync(count: number) {
        held.badge = count;
        return true;
      },
    },
    ExpoNotificationsEmitter: Object.assign(emitter, {
      getLastNotificationResponse: () => held.opened,
      clearLastNotificationResponse() {
        held.opened = null;
      },
    }),
    // Loaded along with the rest. The app plans no notifications of its own, nor any with buttons.
    ...Object.fromEntries(UNUSED.map((name) => [name, {}])),
    NotificationsServerRegistrationModule: { getRegistrationInfoAsync: async () => null },
  };
}
