import type { RouteName } from "@/common/navigation/routeNames";
import type { Navigation } from "@/common/navigation/useNavigation";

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
    open: (name) => leave(() => navigation.navigate(name)),
    chat: (sessionId, title) => leave(() => navigation.navigate("Chat", { sessionId, title })),
    // The drawer stays open beneath them.
    settings: () => navigation.navigate("Settings"),
  };
}
