import { type NativeModules, silent } from "../nativeSide";

const linking = {
  ...silent("addListener", "removeListeners"),
  getInitialURL: async () => null,
};

/** Links into the app come as `url` events. Nobody waits for one at the start. */
export const links = (): NativeModules => ({
  IntentAndroid: linking,
  LinkingManager: linking,
  DeviceEventManager: silent("invokeDefaultBackPressHandler"),
});
