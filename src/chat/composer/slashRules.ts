import type { SlashCommand } from "@/core/contract/slashCommand";
import type { PluginSkipReasonValues } from "@/core/contract/values/plugins";
import { ownValue } from "@/core/ownValue";
import { textKey } from "@/i18n/textKey";

/** What stands behind the slash of a text that is nothing but a slash and one word, or less. */
export const slashQuery = (text: string): string | undefined => /^\/(\S*)$/.exec(text)?.[1];

/** Those whose name holds the query, with the unavailable ones last. */
export function filterSlash(
  commands: readonly SlashCommand[],
  query: string,
): readonly SlashCommand[] {
  const wanted = query.toLowerCase();
  const found = commands.filter(({ name }) => name.toLowerCase().includes(wanted));
  return [...found.filter(isAvailable), ...found.filter((command) => !isAvailable(command))];
}

const isAvailable = ({ available }: SlashCommand) => available;

/** What picking the command writes; nothing when it can't be picked. */
export function slashInsert({
  name,
  available,
  kind,
  insert_text,
}: SlashCommand): string | undefined {
  if (!available || kind === "mcp_server") return undefined;
  return insert_text || `/${name} `;
}

/** Where a command comes from: a machine's name, or an English text for `t`. */
export function slashSource({ source, source_machine_name }: SlashCommand): string {
  if (source === "exec_machine") return source_machine_name || textKey("This device");
  if (source === "cloud") return textKey("Shared in workspace");
  return source === "project" ? textKey("Project") : textKey("Built-in");
}

const UNSUPPORTED = textKey("Not supported by this harness");

const REASONS: { readonly [Reason in (typeof PluginSkipReasonValues)[number]]?: string } = {
  source_offline: textKey("Source machine is offline"),
  harness_unsupported: UNSUPPORTED,
  family_mismatch: UNSUPPORTED,
  agent_skills_unsupported: UNSUPPORTED,
  ops_disabled: textKey("Disabled"),
  machine_item_not_local_exec: textKey("Only in sessions that run on this device"),
  mcp_bridge_pending: textKey("Needs MCP bridging"),
};

/** Why a command can't be used, as an English text for `t`. */
export const slashReason = (reason = ""): string =>
  ownValue<string | undefined>(REASONS, reason) ?? textKey("Not available in this session");
