import { type NativeModules, type NativeSide, silent } from "../nativeSide";

/** Links in and out, and Android's back button where the app has nothing to go back to. */
export function links({ opened, leave }: NativeSide): NativeModules {
  const linking = {
    ...silent("addListener", "removeListeners"),
    getInitialURL: async () => null,
    openURL: async (url: string) => {
      opened.push(url);
    },
    openSettings: async () => {
      opened.push("settings:");
    },
  };
  return {
    IntentAndroid: linking,
    LinkingManager: linking,
    DeviceEventManager: { invokeDefaultBackPressHandler: leave },
  };
}
