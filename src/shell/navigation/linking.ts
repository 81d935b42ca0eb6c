import type { NestedPaths, RouteName, RouteRecord } from "@/common/navigation/routeNames";
import { BRAND } from "@/config/brand";
import { isConnectorOAuthUrl } from "@/services/platform/device/connectorOAuth";
import type { LinkSource } from "@/services/platform/device/linkSource";
import { SSO_CALLBACK_PATH } from "@/services/signin/clerk/ssoCallback";

const { scheme } = BRAND.mobile;
const SIGN_IN_RETURN = new RegExp(`^${scheme}:///?${SSO_CALLBACK_PATH}\\b`);

/** The return links of a sign-in or a connector open no screen: the flow that started them reads them. */
export function opensScreen(url: string): boolean {
  return !SIGN_IN_RETURN.test(url) && !isConnectorOAuthUrl(url, scheme);
}

/** Which links open which screens, for the navigator. */
export function createLinking(
  routes: readonly Pick<RouteRecord, "name" | "path">[],
  links: LinkSource,
  /** A path to open at the start, whatever started the app. */
  startRoute?: string,
) {
  const screens: Partial<Record<RouteName, string | NestedPaths>> = {};
  // Home's path is the empty text.
  for (const { name, path } of routes) if (path !== undefined) screens[name] = path;
  return {
    prefixes: [`${scheme}://`],
    config: { initialRouteName: "Home" as const, screens },
    async getInitialURL(): Promise<string | null> {
      if (startRoute) return `${scheme}://${startRoute}`;
      const url = await links.initial();
      return url !== null && opensScreen(url) ? url : null;
    },
    subscribe: (listener: (url: string) => void) =>
      links.onLink((url) => {
        if (opensScreen(url)) listener(url);
      }),
  };
}

type Action = { type: string; payload?: object };

/** A link to a screen that stands below the current one goes back to it and doesn't open it again. */
export function popToExistingHome<Given extends Action | undefined>(
  action: Given,
  home: RouteName,
): Given {
  if (action?.type !== "NAVIGATE") return action;
  const payload: { name?: string; pop?: boolean } = action.payload ?? {};
  if (payload.name !== home || payload.pop) return action;
  return { ...action, payload: { ...payload, pop: true } };
}
