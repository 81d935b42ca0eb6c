import { createNavigationContainerRef } from "@react-navigation/native";
import type { RouteParams } from "@/common/navigation/routeNames";

/** The navigator for code outside of any screen. Ask it whether it is ready first. */
export const rootNavigation = createNavigationContainerRef<RouteParams>();
