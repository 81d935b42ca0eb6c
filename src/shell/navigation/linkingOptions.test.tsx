/*
 * Sends paths through the app's linking and compares the name and params of the route they end on.
 * The rows cover repeated and missing values, invisible characters, broken percent codes and names
 * that every object inherits.
 */
import { expect, test } from "vitest";
import { focusedRoute } from "@/common/navigation/navigationState";
import type { RouteRecord } from "@/common/navigation/routeNames";
import { linkingOptions } from "./linkingOptions";
import { withSettingsStackLinks } from "./settingsRoutes";

const page = { getComponent: () => () => null, options: {} };
/**
 * The helper moves "settings/general" into the nested path of Settings as "general". That makes
 * Settings a stack, whose params are dropped, as the row with `screen=Chat` shows.
 */
const routes: RouteRecord[] = [
  { ...page, name: "Home", path: "" },
  { ...page, name: "NewSession", path: "new" },
  { ...page, name: "Chat", path: "chat/:sessionId" },
  ...withSettingsStackLinks([
    { ...page, name: "Settings" },
    { ...page, name: "SettingsGeneral", path: "settings/general" },
  ]),
];

// A browser's path begins with a slash, that of a phone's link doesn't.
test.each([
  ["/new?text=a&text=b", "NewSession", { text: "a" }],
  ["/new?text=a%0Ab%0D%0A%0A+%0A%E2%80%A8%0A++c", "NewSession", { text: "a\nb\n\n  c" }],
  ["/new?text=a%F3%A0%81%B2%E2%80%8B%0A%E2%A0%80%0A%C2%A0%0Ab", "NewSession", { text: "a\n\nb" }],
  ["new?text&text=b&projectId=", "NewSession", { text: "b", projectId: "" }],
  ["/new?text", "NewSession", {}],
  ["/new?text=100%&x=%E0%A4", "NewSession", { text: "100%", x: "%E0%A4" }],
  ["/new?__proto__=a&__proto__=b&valueOf=c&toString&text=d", "NewSession", { text: "d" }],
  ["/?a=1&a=2", "Home", { a: "1" }],
  ["chat/s1?sessionId=s2&title=a&title=b", "Chat", { sessionId: "s1", title: "a" }],
  ["settings/general?tab=a&tab=b", "SettingsGeneral", { tab: "a" }],
  ["/settings?screen=Chat&screen=x&params=y&state=z", "Settings", undefined],
  ["/chat/%E0", undefined, undefined],
])("%s opens %s with %o", (path, name, params) => {
  const linking = linkingOptions(routes);
  const route = focusedRoute(linking.getStateFromPath(path, linking.config));
  // The strict comparison also fails on a param that is there but undefined, so "/new?text" must
  // give an object without `text`.
  expect([route?.name, route?.params]).toStrictEqual([name, params]);
});
