import type { NativeModules, NativeSide } from "../nativeSide";

/** The browser over the app, in which somebody signs in. */
export function browser({ device, emit, work }: NativeSide): NativeModules {
  /** Gives the address that the service's page leads back to. */
  const signIn = async (page: string) => {
    await device.untilReady();
    return work(async () => {
      const { origin, pathname, search } = new URL(device.route(page));
      const body = new URLSearchParams(search);
      body.set("account", device.person);
      body.set("decision", "continue");
      const reply = await fetch(origin + pathname, { method: "POST", body, redirect: "manual" });
      return reply.headers.get("location") ?? "";
    });
  };
  let dismiss = () => {};
  return {
    // Loaded along with what makes the address to return to.
    ExpoLinking: {},
    ExpoWebBrowser: {
      // Android leaves closing it to the user.
      dismissBrowser: undefined,
      warmUpAsync: async () => ({}),
      coolDownAsync: async () => ({}),
      openAuthSessionAsync: (page: string) =>
        new Promise((resolve, reject) => {
          dismiss = () => resolve({ type: "dismiss" });
          signIn(page).then((url) => resolve({ type: "success", url }), reject);
        }),
      dismissAuthSession: () => dismiss(),
      // Android has no such session: a tab covers the app, and its end comes as a link. If there is a
      // tab already, that one comes back with its old page.
      async openBrowserAsync(page: string) {
        emit("appStateDidChange", { app_state: "background" });
        device.tabPage ??= page;
        void signIn(device.tabPage).then((url) => {
          device.tabPage = undefined;
          device.follow(url);
        });
        return { type: "opened" };
      },
    },
  };
}
