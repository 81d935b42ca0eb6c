import { useState } from "react";
import { config } from "@/config/config";
import type { LoginRoute } from "@/config/login";

/** The site's way to sign in, for code that no view runs. */
export const currentLoginMethod = () => config.loginRoute.method;

/**
 * How the site in use signs people in. A view keeps the answer for its life: with "clerk" it goes on
 * with `useClerkSignIn`, with "browser" with `useBrowserSignIn`.
 */
export function useLoginRoute(): LoginRoute {
  const [route] = useState(() => config.loginRoute);
  return route;
}
