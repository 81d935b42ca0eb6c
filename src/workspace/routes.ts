import type { RouteRecord } from "@/common/navigation/routeNames";

/** The cloud computer, schedules, connectors and their like. None of them is built yet. */
export const workspaceScreens: readonly RouteRecord[] = [];
