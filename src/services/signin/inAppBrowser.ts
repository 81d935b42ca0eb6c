import {
  coolDownAsync,
  dismissAuthSession,
  openAuthSessionAsync,
  openBrowserAsync,
  warmUpAsync,
} from "expo-web-browser";
import { Platform } from "react-native";
import { nextLink, systemLinks } from "../platform/device/linkSource";
import type { AuthBrowser } from "./authBrowser";

/** Failures are ignored: the browser opens all the same, only later. */
const quietly = (work: () => Promise<unknown>) => {
  work().catch(() => {});
};

/** An iPhone's browser over the app, which the system closes when a page leads back to it. */
const session: AuthBrowser = {
  async open(page, redirectUri) {
    const result = await openAuthSessionAsync(page, redirectUri);
    return result.type === "success" ? { type: "success", url: result.url } : { type: "closed" };
  },
  dismiss: dismissAuthSession,
};

let stopWaiting = () => {};

function linkBack(redirectUri: string): Promise<string> {
  stopWaiting();
  const back = nextLink(redirectUri);
  stopWaiting = back.stop;
  return back.url;
}

/**
 * On Android a tab beside the app. Nothing tells whether somebody who returns to the app has closed
 * it or goes on there later, so only the page's link ends the wait, or `dismiss`. The tab itself is
 * left to the user.
 */
const tab: AuthBrowser = {
  async open(page, redirectUri) {
    const back = linkBack(redirectUri);
    await openBrowserAsync(page);
    return { type: "success", url: await back };
  },
  async resume(redirectUri) {
    const back = linkBack(redirectUri);
    // The link may be what has started the app.
    const first = await systemLinks.initial();
    return { type: "success", url: first?.startsWith(redirectUri) ? first : await back };
  },
  dismiss: () => stopWaiting(),
};

export const inAppBrowser = Platform.OS === "android" ? tab : session;

/**
 * Preloads the browser while the user still reads the login screen. Returns a function that
 * releases it.
 */
export function warmUpBrowser(): () => void {
  quietly(() => warmUpAsync());
  return () => quietly(() => coolDownAsync());
}
