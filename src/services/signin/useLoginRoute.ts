import { useState } from "react";
import { config } from "@/config/config";
import type { LoginRoute } from "@/config/login";

/** The site's way to sign in, for code outside components. */
export const currentLoginMethod = () => config.loginRoute.method;

/**
 * How the site in use signs people in. The answer is fixed at mount, so a component can rely on it:
 * with "clerk" it goes on with `useClerkSignIn`, with "browser" with `useBrowserSignIn`.
 */
export function useLoginRoute(): LoginRoute {
  const [route] = useState(() => config.loginRoute);
  return route;
}
