import { byText } from "@/core/byText";
import type { Plugin } from "@/core/contract/plugin";
import { textKey } from "@/i18n/textKey";

export const LIB_KINDS = ["plugins", "skills", "mcp"] as const;
export type LibKind = (typeof LIB_KINDS)[number];

export const LIB_META = {
  plugins: {
    item: "plugin",
    title: textKey("Plugins"),
    icon: "client-plugin",
    empty: textKey("No plugins yet"),
  },
  skills: {
    item: "skill",
    title: textKey("Skills"),
    icon: "client-skills",
    empty: textKey("No skills yet"),
  },
  mcp: {
    item: "mcp",
    title: textKey("MCP"),
    icon: "client-mcp",
    empty: textKey("No MCP servers yet"),
  },
} as const;

/** Services whose plugins are outside accounts: the connector pages handle these. */
const ACCOUNT_PLUGIN_IDS: ReadonlySet<string> = new Set([
  "github",
  "gmail",
  "google-calendar",
  "outlook",
  "outlook-calendar",
  "onedrive",
  "google-drive",
  "notion",
  "slack",
  "atlassian",
  "figma",
  "linear",
  "gitlab",
  "sentry",
  "vercel",
  "cloudflare",
  "netlify",
  "railway",
  "supabase",
  "firebase",
  "stripe",
]);

/** The kind that a route's parameter names; plugins for any other text. */
export function libKind(value: unknown): LibKind {
  const word = typeof value === "string" ? value.toLowerCase() : "";
  if (word === "skills" || word === "skill") return "skills";
  return word === "mcp" ? "mcp" : "plugins";
}

export function isAccountPlugin({ kind, plugin_id, name }: Plugin): boolean {
  const [stem = ""] = plugin_id.split("@");
  return (
    kind === "plugin" && [stem, name].some((text) => ACCOUNT_PLUGIN_IDS.has(text.toLowerCase()))
  );
}

/** How an MCP server is reached; empty for everything else. */
export function pluginDesc({ mcp }: Plugin): string {
  if (!mcp) return "";
  if (mcp.transport === "http") return mcp.url ?? "";
  return [mcp.command, ...(mcp.args ?? [])].filter(Boolean).join(" ");
}

export const versionText = ({ version }: Plugin): string => (version ? `v${version}` : "");

export const sourceKey = ({ builtin }: Plugin): string =>
  builtin ? textKey("Built-in") : textKey("Added by you");

export function statusKey({ ops_disabled, enabled }: Plugin): string {
  if (ops_disabled) return textKey("Turned off by the platform");
  return enabled ? textKey("On") : textKey("Off");
}

export function matches(item: Plugin, query: string): boolean {
  return `${item.name} ${pluginDesc(item)}`.toLowerCase().includes(query.trim().toLowerCase());
}

/** What new sessions can have, turned on or added by the user. */
export const libraryItems = (items: readonly Plugin[], kind: LibKind): Plugin[] =>
  itemsOf(items, kind).filter(({ builtin, enabled }) => !builtin || enabled);

/** All there is, also what comes with the platform and is turned off. */
export const sharedItems = (items: readonly Plugin[], kind: LibKind, query: string): Plugin[] =>
  itemsOf(items, kind).filter((item) => matches(item, query));

const byName = (a: Plugin, b: Plugin) => byText(a.name, b.name);

function itemsOf(items: readonly Plugin[], kind: LibKind): Plugin[] {
  return items
    .filter((item) => item.kind === LIB_META[kind].item && !isAccountPlugin(item))
    .sort(byName);
}
