/**
 * Fixes the strings for plugins, from their source and delivery to the inventory of what is
 * installed. `PluginSourceValues` and `SessionPluginSourceValues` have no word in common, so the
 * two notions of source can't be mixed up by value.
 */
export const PluginKindValues = ["skill", "plugin", "mcp"] as const;
export const PluginSourceValues = ["uploaded", "builtin", "promoted"] as const;
/**
 * "skipped" stands among the ways of delivery, so code that handles a delivery has to allow for a
 * plugin that isn't delivered.
 */
export const PluginDeliveryValues = [
  "materialize",
  "run_local",
  "link_local",
  "fetch_ephemeral",
  "skipped",
  "bridge_mcp",
  "index_local",
] as const;
export const PluginSkipReasonValues = [
  "version_incompatible",
  "ops_disabled",
  "harness_unsupported",
  "hooks_unsupported",
  "package_missing",
  "agent_skills_unsupported",
  "family_mismatch",
  "source_offline",
  "interactive_unattended",
  "strict_local",
  "hooks_cross_machine",
  "mcp_bridge_pending",
  "secret_not_allowed",
  "shadowed",
  "mcp_host_unavailable",
  "machine_item_not_local_exec",
] as const;
export const McpTransportValues = ["stdio", "http"] as const;
export const McpRunOnValues = ["runner", "exec", "machine"] as const;
/**
 * "claude_code" is also a harness kind, but "agents" is not, so a family can't be used as a
 * `HarnessKind`.
 */
export const InventoryFamilyValues = ["agents", "claude_code"] as const;
export const InventoryStatusValues = ["present", "removed"] as const;
export const InventoryFormatIssueValues = [
  "frontmatter_missing",
  "missing_name",
  "missing_description",
  "name_invalid",
  "name_mismatch",
  "description_too_long",
] as const;
export const InventoryReportModeValues = ["full", "delta"] as const;
export const SessionPluginSourceValues = ["shared", "machine", "project"] as const;
