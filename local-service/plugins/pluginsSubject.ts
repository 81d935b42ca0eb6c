/*
 * Answers the request for the list of plugins with one constant list, the same for each account
 * and scenario. The entries come in three kinds, "plugin", "skill" and "mcp", and leave out fields
 * that don't apply: an added one has no `builtin` instead of a false one, and several have no
 * `version`. Whoever shows the list must therefore cope with missing fields. An entry of kind
 * "mcp" also tells how it is reached, by a `url` over http or by a `command` over stdio.
 */
import type { Plugin } from "@/core/contract/plugin";
import { defineOperations } from "../operation";
import type { Subject } from "../subject";

/** Some of each kind: of the platform and added, on and off, and one that belongs to a connector. */
const plugins: readonly Plugin[] = [
  {
    plugin_id: "documents@platform",
    name: "Documents",
    kind: "plugin",
    builtin: true,
    enabled: true,
    version: "2.4.0",
  },
  {
    plugin_id: "spreadsheets@platform",
    name: "Spreadsheets",
    kind: "plugin",
    builtin: true,
    enabled: false,
    version: "1.9.2",
  },
  {
    plugin_id: "label-printer@mara",
    name: "Label printer",
    kind: "plugin",
    enabled: true,
    version: "0.3.1",
  },
  { plugin_id: "bird-calls@mara", name: "Bird calls", kind: "plugin", enabled: false },
  {
    plugin_id: "screen-share@platform",
    name: "Screen share",
    kind: "plugin",
    builtin: true,
    enabled: true,
    ops_disabled: true,
    version: "1.0.0",
  },
  {
    plugin_id: "github@platform",
    name: "GitHub",
    kind: "plugin",
    builtin: true,
    enabled: true,
  },
  { plugin_id: "seed-labels@mara", name: "种子标签", kind: "skill", enabled: true },
  {
    plugin_id: "release-notes@platform",
    name: "Release notes",
    kind: "skill",
    builtin: true,
    enabled: true,
    version: "1.2.0",
  },
  { plugin_id: "letter-style@mara", name: "Letter style", kind: "skill", enabled: false },
  {
    plugin_id: "tide-tables@mara",
    name: "Tide tables",
    kind: "mcp",
    enabled: true,
    mcp: { transport: "http", url: "https://tides.example.com/mcp" },
  },
  {
    plugin_id: "garden-planner@mara",
    name: "Garden planner",
    kind: "mcp",
    enabled: true,
    version: "0.8.0",
    mcp: {
      transport: "stdio",
      command: "npx",
      args: ["-y", "garden-planner-mcp", "--beds", "/home/mara/garden/beds.json", "--zone", "8a"],
    },
  },
  {
    plugin_id: "weather-station@mara",
    name: "Weather station",
    kind: "mcp",
    enabled: false,
    mcp: { transport: "stdio", command: "weather-station" },
  },
];

/** What the cloud computer offers to new sessions; the app only shows it. */
export const pluginsSubject: Subject = {
  // There is no state to keep, because the handler below reads neither the service nor the caller
  // nor the parameters. Switching a plugin on or off would need the list to move in here, so that
  // each service had its own.
  create: () => ({}),
  operations: defineOperations({ "plugin.ListPlugins": () => ({ items: plugins }) }),
};
