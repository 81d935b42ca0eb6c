/*
 * Checks which address a stack of routes yields. Every row is tried twice: as a plain list, where
 * the last route is on show, and with a chat added above the one that `index` points to.
 */
import { expect, test } from "vitest";
import type { NavigationRoute } from "@/common/navigation/navigationState";
import { addressOf } from "./addressOf";

const paths = {
  Home: "",
  Chat: "chat/:sessionId",
  Settings: {
    path: "settings",
    initialRouteName: "SettingsHome" as const,
    screens: { SettingsGeneral: "general" },
  },
};

const home = { name: "Home" };
/**
 * Only `sessionId` is in Chat's path, so `title` must stay out of the address.
 */
const chat = { name: "Chat", params: { sessionId: "a/1", title: "Private" } };
/**
 * There is no index, so the last name counts as the page on show.
 */
const settings = (...names: string[]): NavigationRoute => ({
  name: "Settings",
  state: { routes: names.map((name) => ({ name })) },
});

test.each<[string, NavigationRoute[]]>([
  ["/", [home]],
  ["/chat/a%2F1", [home, chat]],
  ["/chat/a%2F1", [home, chat, { name: "ChatModel", params: { sessionId: "a/1" } }]],
  ["/settings", [home, { name: "Settings" }]],
  ["/settings", [home, settings("SettingsHome", "SettingsLanguage")]],
  ["/settings/general", [home, settings("SettingsHome", "SettingsGeneral")]],
  ["/", [{ name: "MoveProject" }]],
])("%s", (address, routes) => {
  expect(addressOf({ routes }, paths)).toBe(address);
  // What lies above the route on show doesn't count.
  expect(addressOf({ routes: [...routes, chat], index: routes.length - 1 }, paths)).toBe(address);
});
