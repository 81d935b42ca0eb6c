import type { AuthBrowser, AuthBrowserResult } from "./authBrowser";
import { returnedAddress } from "./signInReturn";

const CLOSED_CHECK_MS = 300;

let opened: Window | null = null;

/** A second window; on its return it hands its address over and closes (see `signInReturn`). */
export const inAppBrowser: AuthBrowser = {
  async open(page) {
    const popup = window.open(page, "_blank", "popup,width=480,height=720");
    if (!popup) throw new Error("The browser keeps the sign-in window shut");
    opened = popup;
    return new Promise((resolve) => {
      const end = (result: AuthBrowserResult) => {
        window.removeEventListener("message", onMessage);
        clearInterval(watch);
        resolve(result);
      };
      const onMessage = (event: MessageEvent) => {
        const url = event.source === popup ? returnedAddress(event) : undefined;
        if (url) end({ type: "success", url });
      };
      // Nothing tells when somebody closes a window. One that hands its address over closes too, and
      // that message may still be on its way at the first look.
      let wasClosed = false;
      const watch = setInterval(() => {
        if (wasClosed) end({ type: "closed" });
        wasClosed = popup.closed;
      }, CLOSED_CHECK_MS);
      window.addEventListener("message", onMessage);
      // If the page can't be reached, the window would show the browser's error page and the app
      // would go on waiting.
      fetch(page, { mode: "no-cors" }).catch(() => {
        popup.close();
        end({ type: "offline" });
      });
    });
  },
  dismiss: () => opened?.close(),
};

export const warmUpBrowser = () => () => {};
