import {
  coolDownAsync,
  dismissAuthSession,
  openAuthSessionAsync,
  warmUpAsync,
} from "expo-web-browser";
import type { AuthBrowser } from "./authBrowser";

/** Failures are ignored: the browser opens all the same, only later. */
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

/**
 * Preloads the browser while the user still reads the login screen. Returns a function that
 * releases it.
 */
export function warmUpBrowser(): () => void {
  quietly(() => warmUpAsync());
  return () => quietly(() => coolDownAsync());
}
