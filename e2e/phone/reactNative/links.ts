import { type NativeModules, type NativeSide, silent } from "../nativeSide";

/** Links into the app come as `url` events. Nobody waits for one at the start. */
export function links({ device, emit, work }: NativeSide): NativeModules {
  /** In the system's browser somebody allows whatever the service's page asks, and is led back. */
  const openURL = (page: string) =>
    work(async () => {
      emit("appStateDidChange", { app_state: "background" });
      const body = new URLSearchParams({ decision: "allow", reading: "on" });
      const reply = await fetch(device.route(page), { method: "POST", body, redirect: "manual" });
      emit("url", { url: reply.headers.get("location") ?? "" });
      emit("appStateDidChange", { app_state: "active" });
      return true;
    });
  const linking = {
    ...silent("addListener", "removeListeners"),
    getInitialURL: async () => null,
    openURL,
  };
  return {
    IntentAndroid: linking,
    LinkingManager: linking,
    DeviceEventManager: silent("invokeDefaultBackPressHandler"),
  };
}
