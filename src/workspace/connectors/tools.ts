import type { ConnectorAccess, ConnectorTool } from "@/core/contract/connector";
import type { ConnState } from "./grantState";

export function toolControl(
  { granted, mutable }: ConnectorTool,
  state: ConnState,
): "not_granted" | "switch" | "locked" {
  if (!granted) return "not_granted";
  return mutable && state !== "reauth" ? "switch" : "locked";
}

export const toolCount = (tools: readonly ConnectorTool[]) => ({
  on: tools.filter(({ granted, enabled }) => granted && enabled).length,
  total: tools.length,
});

export const setTool = <Access extends ConnectorAccess>(
  access: Access,
  toolId: string,
  enabled: boolean,
): Access => ({
  ...access,
  tools: access.tools?.map((tool) => (tool.id === toolId ? { ...tool, enabled } : tool)),
});

export const isSet = ({ tools = [] }: ConnectorAccess, toolId: string, enabled: boolean): boolean =>
  tools.some((tool) => tool.id === toolId && Boolean(tool.enabled) === enabled);

/** At most two characters for an account: of its first two words, else of its only one. */
export function initials(text: string): string {
  const [name = ""] = text.split("@");
  const words = name.split(/[^a-z\d\u00c0-\uffff]+/i).filter(Boolean);
  // Spread, since a character may be two units long.
  const letters = words.length > 1 ? words.map((word) => [...word][0]) : [...name];
  return letters.slice(0, 2).join("").toUpperCase();
}
