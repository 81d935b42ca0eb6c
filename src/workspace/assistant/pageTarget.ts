import type { RouteName, RouteParams } from "@/common/navigation/routeNames";
import { ownValue } from "@/core/ownValue";

/** The routes that an answer can open, none of which needs parameters. */
type PlainRoute = {
  [Name in RouteName]: undefined extends RouteParams[Name] ? Name : never;
}[RouteName];

export type PageTarget =
  { name: PlainRoute; params?: undefined } | { name: "Project"; params: RouteParams["Project"] };

/** By the app's paths as all clients know them, which aren't those of this client's links. */
const PAGES: Readonly<Record<string, PlainRoute>> = {
  "/settings": "Settings",
  "/settings/account": "SettingsAccount",
  "/settings/general": "SettingsGeneral",
  "/settings/appearance": "SettingsDisplay",
  "/settings/models": "ModelsKeys",
  "/settings/usage": "UsageAnalytics",
  "/settings/notifications": "NotificationSettings",
  "/settings/machines": "Devices",
  "/settings/runner": "SettingsComputer",
  "/settings/plus": "PlusManage",
  "/plus": "PlusManage",
  "/settings/connectors": "Connectors",
  "/settings/github": "Connectors",
  "/connectors": "Connectors",
  "/settings/sync": "Sync",
  "/settings/library": "Integrations",
  "/settings/imports": "Imports",
  "/settings/inbox": "Notifications",
  "/notifications": "Notifications",
  "/schedules": "Schedules",
  "/computer": "Computer",
  "/projects": "Projects",
};

const LONGEST_PATH = 200;
const SCHEME = /^\/*[a-z][a-z0-9+.-]*:/i;
const PROJECT = /^\/projects\/([A-Za-z0-9_-]+)$/;

/** Whether it is a path within the app, and can't be taken for an address elsewhere. */
export function isAppRoute(value: unknown): value is string {
  return (
    typeof value === "string" &&
    value.length <= LONGEST_PATH &&
    /^\/(?!\/)/.test(value) &&
    !/[\\\s]/.test(value) &&
    !SCHEME.test(value)
  );
}

/** The screen that an app path means, or nothing if this client has none for it. */
export function pageTarget(path: string | undefined): PageTarget | undefined {
  if (!isAppRoute(path)) return undefined;
  const [address = ""] = path.split(/[?#]/);
  const page = address.replace(/\/+$/, "");
  const projectId = PROJECT.exec(page)?.[1];
  if (projectId) return { name: "Project", params: { projectId } };
  const name = ownValue(PAGES, page);
  return name && { name };
}
