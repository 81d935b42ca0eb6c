import { expect, test } from "vitest";
import type { Plugin } from "@/core/contract/plugin";
import { libKind, libraryItems, matches, pluginDesc, sharedItems, statusKey } from "./libraryItems";

const item = (name: string, more: Partial<Plugin> = {}): Plugin => ({
  plugin_id: `${name}@mara`,
  name,
  kind: "plugin",
  ...more,
});

test("links name a kind in any case, in the singular or the plural", () => {
  expect(["Skill", "SKILLS", "Mcp", "other", undefined, 3].map(libKind)).toEqual([
    "skills",
    "skills",
    "mcp",
    "plugins",
    "plugins",
    "plugins",
  ]);
});

test("account plugins never show, and what is built in and off shows only in the shared view", () => {
  const items = [
    item("Zebra"),
    item("Off", { builtin: true, enabled: false }),
    item("Slack"),
    item("Code", { plugin_id: "github@platform" }),
    item("github", { kind: "skill" }),
    item("apple", { enabled: true }),
  ];
  const names = (found: Plugin[]) => found.map(({ name }) => name);
  expect(names(libraryItems(items, "plugins"))).toEqual(["apple", "Zebra"]);
  expect(names(sharedItems(items, "plugins", " "))).toEqual(["apple", "Off", "Zebra"]);
  expect(names(libraryItems(items, "skills"))).toEqual(["github"]);
});

test("a server is found by its command or address, and the platform's word outranks the user's", () => {
  const local = item("Garden", {
    mcp: { transport: "stdio", command: "npx", args: ["-y", "Beds"] },
  });
  const remote = item("Tides", {
    mcp: { transport: "http", url: "https://tides.test", command: "x" },
  });
  expect([local, remote, item("Plain")].map(pluginDesc)).toEqual([
    "npx -y Beds",
    "https://tides.test",
    "",
  ]);
  expect([matches(local, " y beds "), matches(remote, "beds")]).toEqual([true, false]);
  expect(statusKey(item("Any", { enabled: true, ops_disabled: true }))).toBe(
    "Turned off by the platform",
  );
});
