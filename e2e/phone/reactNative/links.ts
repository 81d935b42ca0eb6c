import { type NativeModules, type NativeSide, silent } from "../nativeSide";

/** Links into the app come as `url` events, but for the one that starts it. */
export function links({ device, emit, work }: NativeSide): NativeModules {
  /** In the system's browser somebody allows whatever the service's page asks, and is led back. */
  const openURL = async (page: string) => {
    emit("appStateDidChange", { app_state: "background" });
    await device.untilReady();
    return work(async () => {
      const body = new URLSearchParams({ decision: "allow", reading: "on" });
      const reply = await fetch(device.route(page), { method: "POST", body, redirect: "manual" });
      emit("url", { url: reply.headers.get("location") ?? "" });
      emit("appStateDidChange", { app_state: "active" });
      return true;
    });
  };
  const linking = {
    ...silent("addListener", "removeListeners"),
    getInitialURL: async () => device.startLink,
    openURL,
  };
  return {
    IntentAndroid: linking,
    LinkingManager: linking,
    DeviceEventManager: silent("invokeDefaultBackPressHandler"),
  };
}
