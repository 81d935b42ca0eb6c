/**
 * Fixes the kinds and sources of slash commands; "builtin" is both.
 */
export const SlashCommandKindValues = [
  "builtin",
  "skill",
  "mcp_prompt",
  "plugin_command",
  "mcp_server",
] as const;
export const SlashCommandSourceValues = ["exec_machine", "cloud", "project", "builtin"] as const;
