import { BRAND, type Brand, type LoginClient, type LoginMethod } from "./brand";
import type { Site } from "./sites";

export type LoginRoute =
  | { method: "clerk" }
  /** The page to sign in on lies under `authorizeBase`. */
  | { method: "browser"; authorizeBase: string };

export function parseMethodOverride(text: string | undefined): LoginMethod | undefined {
  const method = text?.trim().toLowerCase();
  return method === "clerk" || method === "browser" ? method : undefined;
}

export function selectLoginRoute(brand: Brand, site: Site, override?: LoginMethod): LoginRoute {
  const { auth } = brand;
  const method = override ?? auth.bySite[site.id] ?? auth.method;
  if (method === "clerk") return { method };
  return { method, authorizeBase: auth.authorizeBase ?? site.consoleBase };
}

export const GATEWAY_CLIENTS = BRAND.mobile.login;

/** `appOrigin` is where a browser loaded the app from; phones have a redirect address of their own. */
export function gatewayClient(os: string, appOrigin = ""): LoginClient {
  const { ios, android, web } = GATEWAY_CLIENTS;
  if (os === "web") return { ...web, redirectUri: appOrigin + web.redirectUri };
  return os === "android" ? android : ios;
}
