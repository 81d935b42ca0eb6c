import { BRAND } from "@/config/brand";
import type { ConnectorReturn } from "./connectorOAuth";

/** Joins the app's windows; a tab without an opener has no other way to reach the app. */
const CHANNEL = "connector-return";
const RETURN_PATH = /^\/oauth\/[^/]+\/callback\/?$/;

/** In a browser the page returns to an address of the app, in the tab that it was opened in. */
export const connectorReturn: ConnectorReturn = {
  client: "web",
  links: {
    initial: async () => null,
    onLink(listener) {
      const channel = new BroadcastChannel(CHANNEL);
      channel.onmessage = ({ data }) => {
        if (typeof data === "string") listener(data);
      };
      return () => channel.close();
    },
  },
};

/**
 * The entry calls this early. True in a tab that is back from connecting an account: it hands its
 * address to the app, written as the link that a phone would get, and closes.
 */
export function handBackConnector(): boolean {
  const { pathname, search } = window.location;
  if (!RETURN_PATH.test(pathname)) return false;
  const channel = new BroadcastChannel(CHANNEL);
  channel.postMessage(`${BRAND.mobile.scheme}:/${pathname}${search}`);
  channel.close();
  window.close();
  // For a browser that keeps the tab: no token may stay in its address.
  window.location.replace("/connectors");
  return true;
}
