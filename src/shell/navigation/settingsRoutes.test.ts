/*
 * Checks how pages are shared out between the root and the settings' own stack, and when that
 * stack starts over. Bare route records are enough, as nothing is rendered.
 */
import { expect, test } from "vitest";
import type { RouteRecord } from "@/common/navigation/routeNames";
import {
  settingsStackForeignRoutes,
  settingsStackResetTarget,
  settingsStackRoutes,
  withSettingsStackLinks,
} from "./settingsRoutes";

const Page = () => null;

const settings: RouteRecord[] = [
  {
    name: "Settings",
    getComponent: () => Page,
    options: { presentation: "modal" },
    path: "settings",
  },
  { name: "SettingsGeneral", getComponent: () => Page, options: {}, path: "settings/general" },
  { name: "DesignSystem", getComponent: () => Page, options: {}, path: "design-system" },
  { name: "PlusReady", getComponent: () => Page, options: {} },
];

test("links into the settings lead through their stack, other paths stay", () => {
  // SettingsGeneral gives up its path, which returns under Settings without "settings/". PlusReady
  // had none to begin with.
  const moved = withSettingsStackLinks(settings);
  expect(moved.map(({ path }) => path)).toEqual([
    {
      path: "settings",
      initialRouteName: "SettingsHome",
      screens: { SettingsGeneral: "general" },
    },
    undefined,
    "design-system",
    undefined,
  ]);
  // DesignSystem belongs to the stack though its path lies elsewhere; Settings and PlusReady are
  // for the root only.
  expect(settingsStackRoutes(moved).map(({ name }) => name)).toEqual([
    "SettingsGeneral",
    "DesignSystem",
  ]);
});

test("the stack takes in plain pages of the workspace, in its own order", () => {
  const workspace: RouteRecord[] = [
    {
      name: "Notifications",
      getComponent: () => Page,
      options: () => ({ title: "Notifications" }),
    },
    { name: "Plugins", getComponent: () => Page, options: { presentation: "formSheet" } },
    { name: "Schedules", getComponent: () => Page, options: {} },
    { name: "Connectors", getComponent: () => Page, options: {} },
  ];
  // Plugins is left out as a sheet, and Schedules because the stack doesn't list it. Notifications
  // passes because options given as a function aren't looked into.
  expect(settingsStackForeignRoutes(workspace).map(({ name }) => name)).toEqual([
    "Connectors",
    "Notifications",
  ]);
});

test.each([
  ["opened anew without a page", {}, 1, "stack-1"],
  ["already on the first page", {}, 0, undefined],
  ["opened for a page", { screen: "ModelsKeys" }, 1, undefined],
  ["without parameters", undefined, 1, undefined],
])("settings %s", (_, params, index, target) => {
  // A key comes back only for params that name no page and an index above 0.
  expect(settingsStackResetTarget(params, { key: "stack-1", index, routes: [] })).toBe(target);
});
