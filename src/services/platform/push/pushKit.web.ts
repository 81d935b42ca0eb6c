import { buildSettings } from "@/config/buildSettings";
import { SerialQueue } from "@/core/serialQueue";
import { appState } from "../device/appState";
import { LocalPhone } from "./localPhone";
import type { CreatePushNative } from "./pushNative";
import type { PushPermission } from "./pushPort";

const never = () => () => {};

/** A browser asks once; only its own settings change the answer. */
function permissionOf(answer: NotificationPermission): PushPermission {
  if (answer === "default") return { status: "undetermined", canAskAgain: true };
  return { status: answer, canAskAgain: answer === "granted" };
}

/** Some browsers have no notifications, and none has them on a page from an unsafe address. */
const answer = () => permissionOf(globalThis.Notification?.permission ?? "denied");

/** Against the local service a browser plays an iPhone. Elsewhere nothing reaches it. */
export const createPushNative: CreatePushNative = (deviceId) => {
  const { localService } = buildSettings;
  const phone = localService ? new LocalPhone(localService, deviceId) : undefined;
  /** A badge that is told later must arrive later, too. */
  const badges = new SerialQueue();
  return {
    os: phone ? "ios" : "web",
    getPermission: async () => answer(),
    async requestPermission() {
      await globalThis.Notification?.requestPermission();
      return answer();
    },
    onPermissionChange(listener) {
      const closing = new AbortController();
      const stop = appState.onChange((state) => {
        if (state === "active") listener();
      });
      navigator.permissions
        ?.query({ name: "notifications" })
        .then((status) => status.addEventListener("change", listener, { signal: closing.signal }))
        .catch(() => {});
      return () => {
        closing.abort();
        stop();
      };
    },
    async getDeviceToken() {
      await phone?.connect();
      return phone?.token;
    },
    onDeviceToken: never,
    stopPushes: async () => {},
    setBadge: (badge) => badges.run(async () => phone?.tell({ badge })),
    openSettings: () => Promise.reject(new Error("No page can open the browser’s settings")),

    keepQuietInFront: () => {},
    onReceived: (listener) => phone?.received.add(listener) ?? (() => {}),
    onOpened: (listener) => phone?.opened.add(listener) ?? (() => {}),
    lastOpened: async () => phone?.launched(),
    clearLastOpened: () => phone?.forgetLaunch(),
    // The local service removes by itself what was read, or was for somebody who has left.
    presented: async () => [],
    dismiss: async () => {},
    dismissAll: async () => {},
  };
};
