/*
 * Assembles the `PlatformPort` for iOS, Android and the browser from the modules for storage,
 * sign-in, push and the device. The order in `createMobilePlatform` matters: the secure store is
 * settled first, the device id is read from it, and the sign-in and push are then built on that
 * id. After that, changes of `appState` drive the saving of the sign-in and the time zone check.
 * The listeners for these are kept for good, as what `onChange` returns is dropped, so a second
 * call would add them again.
 */
import { getInstallationTimeAsync } from "expo-application";
import Constants from "expo-constants";
import { randomUUID } from "expo-crypto";
import { Platform } from "react-native";
import { APP_VERSION } from "@/config/appVersion";
import { BRAND, IOS_BUNDLE_ID } from "@/config/brand";
import { config } from "@/config/config";
import { gatewayClient } from "@/config/login";
import type { AuthEnv } from "@/config/sites";
import type { KvStorage, Runtime } from "@/core/ports";
import { deviceLanguages } from "@/i18n/deviceLanguages";
import { headOf } from "@/timeline/text/cutText";
import { guarded } from "../guarded";
import { createBrowserSignIn } from "../signin/browserSignIn";
import { createMobileAuth } from "../signin/mobileAuth";
import { cryptoSource } from "./cryptoSource";
import { appState } from "./device/appState";
import { clipboard } from "./device/clipboard";
import { confirm } from "./device/confirm";
import { createConnectorOAuthPort } from "./device/connectorOAuth";
import { connectorReturn } from "./device/connectorReturn";
import { DEVICE_ID_KEY, loadDeviceId, type TextEntry } from "./device/deviceId";
import { externalUrl } from "./device/externalUrl";
import { openAddress } from "./device/openAddress";
import { createPageExit } from "./device/pageExit";
import { share } from "./device/share";
import { followTimeZone } from "./device/timeZone";
import { cachedFiles } from "./files/cachedFiles";
import { PHONE_FACTS, type PlatformPort } from "./platformPort";
import { createPush } from "./push/createPush";
import { notifyPort } from "./push/notifyPort";
import { createPushNative } from "./push/pushKit";
import { keepToInstallation } from "./storage/ownInstallation";
import { secureStore } from "./storage/secureStore";

const SYSTEMS: Partial<Record<typeof Platform.OS, string>> = { ios: "iOS", android: "Android" };

/** How the user's list of devices names this one. */
function deviceName(): string {
  // Only Android tells its model here: model "X" gives "X (Android)", while an iPhone gives the
  // product's name with "(iOS)". A system that isn't in `SYSTEMS` appears under its raw name, such
  // as "web".
  const model = Platform.OS === "android" ? Platform.constants.Model : "";
  return `${model || BRAND.productName.en} (${SYSTEMS[Platform.OS] ?? Platform.OS})`;
}

const PUSH_NAME_MAX = 64;

/** What the service calls this device when it tells where it pushes to. */
const pushDeviceName = () => headOf(Constants.deviceName || deviceName(), PUSH_NAME_MAX);

/**
 * A refused read counts as an empty entry on Android and as a failure elsewhere.
 */
const deviceIdEntry: TextEntry = {
  async read() {
    try {
      return await secureStore.get(DEVICE_ID_KEY);
    } catch (error) {
      // What Android refuses may be lost for good. An iPhone refuses everything until it is first
      // unlocked, and a new id would take the place of a good one.
      if (Platform.OS === "android") return null;
      throw error;
    }
  },
  write: (text) => secureStore.set(DEVICE_ID_KEY, text),
};

type Options = { storage: KvStorage; authEnv: AuthEnv; runtime: Runtime };

/** Builds the platform port for the phone or the browser, and restores the last sign-in. */
export async function createMobilePlatform(options: Options): Promise<PlatformPort> {
  const { storage, authEnv, runtime } = options;
  // Before anything is waited for: the link that started the app may be the way back to it.
  const connectorOAuth = createConnectorOAuthPort(connectorReturn, BRAND.mobile.scheme);
  // Has to come before the device id and the sign-in are read, since both use the same
  // `secureStore`.
  if (Platform.OS === "ios") {
    await guarded(async () =>
      keepToInstallation(secureStore, (await getInstallationTimeAsync()).toISOString()),
    );
  }
  const id = await loadDeviceId(deviceIdEntry, randomUUID);
  // The id is read once and stays the same for as long as the app runs.
  const deviceId = () => id;
  const auth = createMobileAuth({
    env: authEnv,
    client: gatewayClient(Platform.OS, globalThis.location?.origin),
    deviceId,
    deviceName: deviceName(),
    secure: secureStore,
    runtime,
    crypto: cryptoSource,
    allowDevToken: config.devToken !== undefined,
  });
  // Awaited, so whoever receives the port finds the restoring already done.
  await auth.restore();
  appState.onChange((state) => {
    // The listener can't wait, so the saving goes on by itself.
    if (state === "background") void auth.persist();
  });
  followTimeZone({ appState });
  const push = createPush({
    native: createPushNative(id),
    auth,
    device: {
      clientDeviceId: id,
      bundleId: IOS_BUNDLE_ID,
      environment: config.apnsEnvironment,
      deviceName: pushDeviceName(),
      appVersion: APP_VERSION,
      // A function, unlike its neighbours, so that a change of language is noticed without a
      // restart.
      locale: () => deviceLanguages()[0],
    },
    scheduler: runtime.scheduler,
  });
  // One exit serves all pages, so a question that is open, or a refusal, holds back the requests
  // of every page.
  const leavePage = createPageExit({
    open: openAddress,
    // Only "background" counts; in any other state a page's request still gets through.
    isBehind: () => appState.current() === "background",
    now: runtime.scheduler.now,
  });
  return {
    ...PHONE_FACTS,
    appInfo: () => ({
      version: APP_VERSION,
      platform: Platform.OS,
      languages: deviceLanguages(),
    }),
    deviceId,
    auth,
    browserSignIn: createBrowserSignIn(auth, storage),
    storage,
    cachedFiles,
    clipboard,
    // For addresses opened without a page's limits: nothing is dropped here except what
    // `externalUrl` turns down, and that happens silently.
    openExternal(address) {
      const url = externalUrl(address);
      if (url) void openAddress(url);
    },
    // A page may call this by itself, so it goes through `leavePage`, which can drop even a valid
    // address.
    openFromPage(address) {
      const url = externalUrl(address);
      if (url) void leavePage(url);
    },
    share,
    confirm,
    push,
    notify: notifyPort(push.controller),
    connectorOAuth,
  };
}
