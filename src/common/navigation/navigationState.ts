/** What the app reads of React Navigation's state. */
export type NavigationState = {
  key?: string;
  /** Absent in a state that was put together from a link; the last route counts then. */
  index?: number;
  routes: readonly NavigationRoute[];
};

export type NavigationRoute = {
  name: string;
  params?: object;
  state?: NavigationState;
};

/** The route on show, however deep it is nested. */
export function focusedRoute(state: NavigationState | undefined): NavigationRoute | undefined {
  let found: NavigationRoute | undefined;
  for (let level = state; level; ) {
    const route: NavigationRoute | undefined = level.routes[level.index ?? level.routes.length - 1];
    if (!route) break;
    found = route;
    level = route.state;
  }
  return found;
}
