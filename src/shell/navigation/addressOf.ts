import type { NavigationRoute, NavigationState } from "@/common/navigation/navigationState";
import type { NestedPaths } from "@/common/navigation/routeNames";

type Paths = Readonly<Record<string, string | NestedPaths | undefined>>;

/**
 * The page's address in a browser: the path of the topmost screen that has one. What else the screen
 * was opened with stays out of it, since people copy and share addresses.
 */
export const addressOf = (state: NavigationState, paths: Paths): string =>
  `/${pathOf(state, paths) ?? ""}`;

function pathOf({ routes, index }: NavigationState, paths: Paths): string | undefined {
  const open = index === undefined ? routes : routes.slice(0, index + 1);
  const route = open.findLast(({ name }) => paths[name] !== undefined);
  const path = route && paths[route.name];
  if (typeof path !== "object") return path && withParams(path, route);
  const inner = route?.state && pathOf(route.state, path.screens);
  return inner ? `${path.path}/${inner}` : path.path;
}

function withParams(path: string, route: NavigationRoute | undefined): string {
  const params = new Map<string, unknown>(Object.entries(route?.params ?? {}));
  return path.replace(/:(\w+)/g, (_, name) => encodeURIComponent(String(params.get(name))));
}
