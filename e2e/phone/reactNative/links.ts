import { type NativeModules, type NativeSide, silent } from "../nativeSide";

/** Links into the app come as `url` events, but for the one that opens its window. */
export function links(side: NativeSide): NativeModules {
  const { device, emit, work } = side;
  /** In the system's browser somebody allows whatever the service's page asks, and is led back. */
  const openURL = async (page: string) => {
    emit("appStateDidChange", { app_state: "background" });
    await device.untilReady();
    return work(async () => {
      const body = new URLSearchParams({ decision: "allow", reading: "on" });
      const reply = await fetch(device.route(page), { method: "POST", body, redirect: "manual" });
      device.follow(reply.headers.get("location") ?? "");
      return true;
    });
  };
  const linking = {
    ...silent("addListener", "removeListeners"),
    getInitialURL: async () => side.windowLink,
    openURL,
  };
  return {
    IntentAndroid: linking,
    LinkingManager: linking,
    DeviceEventManager: silent("invokeDefaultBackPressHandler"),
  };
}
