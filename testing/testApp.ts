import { vi } from "vitest";
import { BRAND, IOS_BUNDLE_ID } from "@/config/brand";
import { gatewayClient } from "@/config/login";
import { createServices } from "@/services/createServices";
import { createConnectorOAuthPort } from "@/services/platform/device/connectorOAuth";
import { cachedFiles } from "@/services/platform/files/cachedFiles.web";
import { PHONE_FACTS, type PlatformPort } from "@/services/platform/platformPort";
import { createPush } from "@/services/platform/push/createPush";
import { notifyPort } from "@/services/platform/push/notifyPort";
import { BrowserSignInFlow } from "@/services/signin/browserSignInFlow";
import { createMobileAuth } from "@/services/signin/mobileAuth";
import { LOCAL_BASE_URL, startLocalService } from "./localService";
import { createMemoryStorage } from "./memoryStorage";
import { PretendPush } from "./pretendPush";
import { createMemorySecureStore, createSignInBrowser, nodeCrypto } from "./signIn";

export type DeviceOptions = Omit<NonNullable<Parameters<typeof startLocalService>[0]>, "userId">;

/** What outlasts a run of the app: the device's storage and notifications, and the service that it meets. */
export const createDevice = (options: DeviceOptions = {}) => ({
  local: startLocalService(options),
  storage: createMemoryStorage(),
  secure: createMemorySecureStore(),
  phonePush: new PretendPush("android"),
});

const NO_LINKS = { initial: async () => null, onLink: () => () => {} };

export type TestApp = Awaited<ReturnType<typeof startApp>>;

/**
 * One run of the app without its screens: the real service container and the real sign-in, against
 * the local service. On a new device nobody is signed in. `platform` replaces parts of the phone,
 * such as the clipboard.
 */
export async function startApp(
  { local, storage, secure, phonePush } = createDevice(),
  platform: Partial<Omit<PlatformPort, "auth" | "storage" | "push">> = {},
) {
  const { clock, network, runtime, service } = local;
  const auth = createMobileAuth({
    env: { name: "test", gatewayBase: LOCAL_BASE_URL },
    client: gatewayClient("android"),
    deviceId: () => "device-1",
    deviceName: "Phone",
    secure,
    runtime,
    crypto: nodeCrypto,
    now: clock.wall,
  });
  await auth.restore();
  const push = createPush({
    native: phonePush.native(),
    auth,
    device: {
      clientDeviceId: "device-1",
      bundleId: IOS_BUNDLE_ID,
      environment: "sandbox",
      deviceName: "Phone",
      appVersion: "1.0.0",
      locale: () => "en",
    },
    scheduler: runtime.scheduler,
  });
  const services = createServices({
    platform: {
      ...PHONE_FACTS,
      appInfo: () => ({ version: "1.0.0", platform: "test", languages: [] }),
      deviceId: () => "device-1",
      share: async () => {},
      confirm: async () => true,
      notify: notifyPort(push.controller),
      clipboard: { writeText: async () => {}, readText: async () => "" },
      cachedFiles,
      openExternal: () => {},
      openFromPage: () => {},
      connectorOAuth: createConnectorOAuthPort(
        { client: "desktop", links: NO_LINKS },
        BRAND.mobile.scheme,
        clock.wall,
      ),
      ...platform,
      auth,
      browserSignIn: new BrowserSignInFlow({
        signIn: (authorizeBase) =>
          auth.signInWithBrowser({
            authorizeBase,
            browser: createSignInBrowser(local),
            lang: "en",
          }),
        cancel: auth.cancelSignIn,
      }),
      storage,
      push,
    },
    runtime,
    apiBase: LOCAL_BASE_URL,
    clientVersion: "mobile/1.0.0",
  });
  const call = vi.spyOn(services.api, "call");

  return {
    services,
    service,
    clock,
    network,
    /** The phone's notifications. */
    phonePush,
    /** The ids of the operations that the app has called so far, in order. */
    calls: (): string[] => call.mock.calls.map(([id]) => id),
    /** Signs in through the service's own page, also over somebody who is signed in. */
    async signIn(userId: string) {
      const browser = createSignInBrowser(local, userId);
      const options = { authorizeBase: LOCAL_BASE_URL, browser, lang: "en" } as const;
      const result = await auth.signInWithBrowser(options);
      if (!result.ok) throw new Error(`${userId} couldn't sign in: ${JSON.stringify(result)}`);
      await clock.settle();
    },
  };
}
