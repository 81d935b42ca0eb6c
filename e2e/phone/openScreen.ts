import type { RouteName, RouteParams } from "@/common/navigation/routeNames";
import type { rootNavigation } from "@/shell/navigation/rootNavigation";
import type { Phone } from "./phone";

/** Opens a screen that no link leads to. */
export function openScreen<Name extends RouteName>(
  phone: Phone,
  name: Name,
  params?: RouteParams[Name],
): void {
  const { rootNavigation: navigation } = phone.exportsOf<{
    rootNavigation: typeof rootNavigation;
  }>("src/shell/navigation/rootNavigation.ts");
  phone.app.engine.call(() => navigation.dispatch({ type: "NAVIGATE", payload: { name, params } }));
}
