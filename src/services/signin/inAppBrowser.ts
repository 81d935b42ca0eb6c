import {
  coolDownAsync,
  dismissAuthSession,
  openAuthSessionAsync,
  warmUpAsync,
} from "expo-web-browser";
import type { AuthBrowser } from "./authBrowser";

/** Failures are the browser's own affair: it opens all the same, only later. */
const quietly = (work: () => Promise<unknown>) => {
  work().catch(() => {});
};

/** A browser over the app, which the system closes when a page leads back to it. */
export const inAppBrowser: AuthBrowser = {
  async open(page, redirectUri) {
    const result = await openAuthSessionAsync(page, redirectUri);
    return result.type === "success" ? { type: "success", url: result.url } : { type: "closed" };
  },
  dismiss() {
    try {
      dismissAuthSession();
    } catch {
      // Android leaves closing it to the user.
    }
  },
};

/** Lets a browser start while somebody still reads the login screen; gives what ends that. */
export function warmUpBrowser(): () => void {
  quietly(() => warmUpAsync());
  return () => quietly(() => coolDownAsync());
}
