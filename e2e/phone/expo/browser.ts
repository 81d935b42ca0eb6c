import type { NativeModules, NativeSide } from "../nativeSide";

/** The browser over the app, in which somebody signs in at once. */
export function browser({ device, emit, work }: NativeSide): NativeModules {
  /** Gives the address that the service's page leads back to. */
  const signIn = async (page: string) => {
    const { origin, pathname, search } = new URL(device.route(page));
    const body = new URLSearchParams(search);
    body.set("account", device.person);
    body.set("decision", "continue");
    const reply = await fetch(origin + pathname, { method: "POST", body, redirect: "manual" });
    return reply.headers.get("location") ?? "";
  };
  return {
    ExpoWebBrowser: {
      // Android leaves closing it to the user.
      dismissBrowser: undefined,
      warmUpAsync: async () => ({}),
      coolDownAsync: async () => ({}),
      openAuthSessionAsync: (page: string) =>
        work(async () => ({ type: "success", url: await signIn(page) })),
      // Android has no such session: a tab covers the app, and its end comes as a link.
      async openBrowserAsync(page: string) {
        emit("appStateDidChange", { app_state: "background" });
        void work(async () => {
          emit("url", { url: await signIn(page) });
          emit("appStateDidChange", { app_state: "active" });
        });
        return { type: "opened" };
      },
    },
  };
}
