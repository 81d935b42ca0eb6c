import type { CreatePushNative } from "./pushNative";
import type { PushPermission } from "./pushPort";

const never = () => () => {};

/** A browser's answer is final: only its own settings change it. */
const DENIED: PushPermission = { status: "denied", canAskAgain: false };

export const createPushNative: CreatePushNative = () => ({
  os: "web",
  getPermission: async () => DENIED,
  requestPermission: async () => DENIED,
  onPermissionChange: never,
  getDeviceToken: async () => undefined,
  onDeviceToken: never,
  setBadge: async () => {},
  openSettings: () => Promise.reject(new Error("No page can open the browser’s settings")),
  keepQuietInFront: () => {},
  onReceived: never,
  onOpened: never,
  lastOpened: () => undefined,
  clearLastOpened: () => {},
  presented: async () => [],
  dismiss: async () => {},
});
