import { createHash, randomFillSync, randomUUID } from "node:crypto";
import { type NativeModules, type NativeSide, silent } from "../nativeSide";

/** A development build keeps the screen on throughout, which a release doesn’t. */
const DEVELOPMENT = "ExpoKeepAwakeDefaultTag";

/** What the app reads of the phone around it. */
export function surroundings({ device }: NativeSide): NativeModules {
  device.keptOnBy.clear();
  return {
    ExponentConstants: {
      manifest: JSON.stringify({ name: "Corvane", scheme: "corvane" }),
      executionEnvironment: "bare",
      appOwnership: null,
      deviceName: "Mara’s phone",
    },
    ExpoApplication: {
      applicationId: "com.corvane.cloud",
      applicationName: "Corvane",
      nativeApplicationVersion: "0.1.13",
      nativeBuildVersion: "1",
      getInstallationTimeAsync: async () => device.installedAt,
    },
    ExpoLocalization: {
      getLocales: () => [{ languageTag: device.language, regionCode: "US" }],
      getCalendars: () => [{ timeZone: "Europe/Berlin" }],
    },
    ExpoNetwork: {
      getNetworkStateAsync: async () => ({ type: "WIFI", isConnected: device.isOnline }),
    },
    ExpoKeepAwake: {
      // Only a browser has it.
      addListenerForTag: undefined,
      async activate(tag: string) {
        if (tag !== DEVELOPMENT) device.keptOnBy.add(tag);
      },
      async deactivate(tag: string) {
        device.keptOnBy.delete(tag);
      },
    },
    ExpoCrypto: {
      randomUUID,
      getRandomValues: (bytes: Uint8Array) => {
        randomFillSync(bytes);
      },
      digestAsync: async (algorithm: string, bytes: Uint8Array) => {
        const digest = createHash(algorithm.replace("-", "")).update(bytes).digest();
        return new Uint8Array(digest).buffer;
      },
    },
    // Loaded along with the digests; nothing is encrypted with it.
    ExpoCryptoAES: { EncryptionKey: class {}, SealedData: class {} },
    ExpoClipboard: {
      // Of its button for pasting, which only an iPhone has and the app doesn’t use.
      isPasteButtonAvailable: true,
      ViewPrototypes: {},
      getStringAsync: async () => device.clipboard,
      async setStringAsync(text: string) {
        device.clipboard = text;
        return true;
      },
    },
    ExpoNavigationBar: {
      ...silent("setHidden"),
      setStyle(style: string) {
        device.buttons = style;
      },
    },
  };
}
