import type { RouteName } from "@/common/navigation/routeNames";
import type { Navigation } from "@/common/navigation/useNavigation";
import { layerRegistry } from "@/design";

/** Routes that a row of the drawer opens as they are. */
export type DrawerRoute = Extract<
  RouteName,
  "Sessions" | "Projects" | "Schedules" | "Notifications" | "Assistant" | "NewSession"
>;

/** What the drawer's entries do; its two hosts close it in their own ways. */
export type DrawerNav = {
  home: () => void;
  open: (name: DrawerRoute) => void;
  chat: (sessionId: string, title?: string) => void;
  settings: () => void;
};

/** `leave` closes the drawer, and then goes on. */
export function drawerNav(navigation: Navigation, leave: (next: () => void) => void): DrawerNav {
  return {
    home: () => leave(() => navigation.popTo("Home")),
    open: (name) =>
      leave(() => navigation.navigate(name, undefined, { pop: onlyPagesAbove(navigation, name) })),
    chat: (sessionId, title) => leave(() => navigation.navigate("Chat", { sessionId, title })),
    // The drawer stays open beneath them.
    settings: () => navigation.navigate("Settings"),
  };
}

/**
 * Whether the way back to a page that is open already ends no sheet, in which somebody may have begun
 * something: a notification opens its chat over the sheet. Without a way back, pages would pile up.
 */
function onlyPagesAbove(navigation: Navigation, name: DrawerRoute): boolean {
  const { routes } = navigation.getState();
  const from = routes.findLastIndex((route) => route.name === name);
  return from >= 0 && !routes.slice(from).some(({ key }) => layerRegistry.isPresented(key));
}
