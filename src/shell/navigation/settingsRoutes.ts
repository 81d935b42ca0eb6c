import type { NavigationState } from "@/common/navigation/navigationState";
import type { NestedPaths, RouteName, RouteRecord } from "@/common/navigation/routeNames";

/** The first page of the stack that stands inside the route "Settings". */
export const SETTINGS_HOME = "SettingsHome" satisfies RouteName;

const SETTINGS_PATH = "settings";

/** Never inside that stack: the stack itself, and what other screens open over themselves. */
const ROOT_ONLY_SETTINGS_ROUTES: readonly RouteName[] = [
  "Settings",
  "AdminRisk",
  "PlusEntry",
  "PlusReady",
];

/** Pages of others that the settings lead to, and so open inside the stack too. */
const SETTINGS_STACK_FOREIGN_ROUTES: readonly RouteName[] = [
  "Connectors",
  "ConnectorDetail",
  "ConnectorConnect",
  "Plugins",
  "Notifications",
];

/** The settings' own pages in the stack. */
export function settingsStackRoutes(settings: readonly RouteRecord[]): RouteRecord[] {
  return settings.filter((route) => !ROOT_ONLY_SETTINGS_ROUTES.includes(route.name));
}

/** The pages of others in the stack; a sheet or modal stays with the root. */
export function settingsStackForeignRoutes(others: readonly RouteRecord[]): RouteRecord[] {
  return SETTINGS_STACK_FOREIGN_ROUTES.flatMap((name) =>
    others.filter(
      (route) =>
        route.name === name &&
        (typeof route.options === "function" || route.options.presentation === undefined),
    ),
  );
}

/**
 * Moves the paths below "settings/" from the root's copies of the pages to the stack, so that a link
 * opens the page inside the settings, with their first page beneath it.
 */
export function withSettingsStackLinks(settings: readonly RouteRecord[]): RouteRecord[] {
  const prefix = `${SETTINGS_PATH}/`;
  const screens: Partial<Record<RouteName, string>> = {};
  const inStack = new Set(settingsStackRoutes(settings));
  const moved = settings.map((route): RouteRecord => {
    if (!inStack.has(route) || typeof route.path !== "string" || !route.path.startsWith(prefix)) {
      return route;
    }
    screens[route.name] = route.path.slice(prefix.length);
    return { ...route, path: undefined };
  });
  const path: NestedPaths = { path: SETTINGS_PATH, initialRouteName: SETTINGS_HOME, screens };
  return moved.map(
    (route): RouteRecord => (route.name === "Settings" ? { ...route, path } : route),
  );
}

/**
 * The stack to lead back to its first page: settings opened again with parameters that name no page
 * start over. Without parameters they stay where they were.
 */
export function settingsStackResetTarget(
  params: unknown,
  stack: NavigationState | undefined,
): string | undefined {
  if (typeof params !== "object" || params === null) return undefined;
  if (("screen" in params && params.screen) || ("state" in params && params.state))
    return undefined;
  return (stack?.index ?? 0) > 0 ? stack?.key : undefined;
}
