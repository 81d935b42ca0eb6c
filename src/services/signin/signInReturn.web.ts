import { GATEWAY_CLIENTS } from "@/config/login";

/** The path at which the gateway's page leads back to the app. */
const RETURN_PATH = GATEWAY_CLIENTS.web.redirectUri;

/**
 * The entry calls this first. True when this window was opened to sign in and is back: it has
 * handed its address to the app that opened it and closes, so nothing must start here.
 */
export function handBackSignIn(): boolean {
  const { location, history } = window;
  if (location.pathname !== RETURN_PATH) return false;
  const app: Window | null = window.opener;
  if (!app) {
    // Reloaded or copied into another window: the app starts afresh, without the spent code.
    history.replaceState(null, "", "/");
    return false;
  }
  app.postMessage({ signInReturn: location.href }, location.origin);
  window.close();
  return true;
}

/** The address in a message of such a window. */
export function returnedAddress({ origin, data }: MessageEvent): string | undefined {
  const address = origin === window.location.origin ? data?.signInReturn : undefined;
  return typeof address === "string" ? address : undefined;
}
