import {
  AndroidImportance,
  addNotificationReceivedListener,
  addNotificationResponseReceivedListener,
  addPushTokenListener,
  clearLastNotificationResponse,
  dismissAllNotificationsAsync,
  dismissNotificationAsync,
  getDevicePushTokenAsync,
  getLastNotificationResponse,
  getPermissionsAsync,
  getPresentedNotificationsAsync,
  requestPermissionsAsync,
  setBadgeCountAsync,
  setNotificationChannelAsync,
  setNotificationHandler,
  unregisterForNotificationsAsync,
} from "expo-notifications";
import { Linking, Platform } from "react-native";
import { madeOnce } from "@/core/madeOnce";
import { t } from "@/i18n/t";
import { appState } from "../device/appState";
import { normalizeApnsToken } from "./deviceToken";
import type { CreatePushNative } from "./pushNative";
import { mapPermission } from "./pushPermission";

const CHANNEL = "default";

/** Android shows notifications only in a channel, and asks the user only once there is one. */
const androidChannel = madeOnce(() =>
  setNotificationChannelAsync(CHANNEL, {
    name: t("Notifications"),
    importance: AndroidImportance.DEFAULT,
  }),
);

const removerOf = (subscription: { remove(): void }) => () => subscription.remove();

export const createPushNative: CreatePushNative = () => ({
  os: Platform.OS,
  getPermission: async () => mapPermission(await getPermissionsAsync()),
  async requestPermission() {
    if (Platform.OS === "android") await androidChannel().catch(() => {});
    const ios = { allowAlert: true, allowBadge: true, allowSound: true };
    return mapPermission(await requestPermissionsAsync({ ios }));
  },
  // The system's settings are outside the app, so its return is the moment to look.
  onPermissionChange: (listener) =>
    appState.onChange((state) => {
      if (state === "active") listener();
    }),
  getDeviceToken: async () =>
    Platform.OS === "ios" ? normalizeApnsToken((await getDevicePushTokenAsync()).data) : undefined,
  onDeviceToken: (listener) =>
    removerOf(
      addPushTokenListener(({ type, data }) => {
        if (type === "ios" && typeof data === "string") listener(data);
      }),
    ),
  stopPushes: unregisterForNotificationsAsync,
  setBadge: (count) => setBadgeCountAsync(count),
  openSettings: () => Linking.openSettings(),

  keepQuietInFront: () =>
    setNotificationHandler({
      handleNotification: async () => ({
        shouldShowBanner: false,
        shouldShowList: false,
        shouldPlaySound: false,
        shouldSetBadge: true,
      }),
    }),
  onReceived: (listener) => removerOf(addNotificationReceivedListener(listener)),
  onOpened: (listener) =>
    removerOf(
      addNotificationResponseReceivedListener(({ notification }) => listener(notification)),
    ),
  lastOpened: async () => getLastNotificationResponse()?.notification,
  clearLastOpened: clearLastNotificationResponse,
  presented: getPresentedNotificationsAsync,
  dismiss: dismissNotificationAsync,
  dismissAll: dismissAllNotificationsAsync,
});
