import { type Empty, type Entries, entry, type Open } from "./entry";
import type { McpTransportValues, PluginKindValues } from "./values/plugins";

/** Something that the cloud computer offers to new sessions. */
export type Plugin = {
  /** What follows an "@" says where it comes from. */
  plugin_id: string;
  name: string;
  kind?: Open<typeof PluginKindValues>;
  /** Comes with the platform. */
  builtin?: boolean;
  enabled?: boolean;
  /** The platform has turned it off, whatever `enabled` says. */
  ops_disabled?: boolean;
  version?: string;
  /** How the server is reached: at `url` over "http", else by starting `command`. */
  mcp?: {
    transport?: Open<typeof McpTransportValues>;
    url?: string;
    command?: string;
    args?: readonly string[];
  };
};

export const pluginCalls = {
  "plugin.ListPlugins": entry<{ params: Empty; reply: { items?: readonly Plugin[] } }>(),
} satisfies Entries;
