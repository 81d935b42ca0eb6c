import type { Open } from "./entry";
import type { PluginSkipReasonValues } from "./values/plugins";
import type { SlashCommandKindValues, SlashCommandSourceValues } from "./values/slashCommands";

/** Something that an agent does when a message begins with its name behind a slash. */
export type SlashCommand = {
  name: string;
  /** What may follow the name, such as "[path]". */
  args_hint?: string;
  description?: string;
  /** Whether this session can use it. */
  available?: boolean;
  unavailable_reason?: Open<typeof PluginSkipReasonValues>;
  version?: string;
  source: Open<typeof SlashCommandSourceValues>;
  /** The machine that offers it, for the source "exec_machine". */
  source_machine_id?: string;
  source_machine_name?: string;
  kind: Open<typeof SlashCommandKindValues>;
  /** What to write in place of the slash and the name. */
  insert_text?: string;
};
