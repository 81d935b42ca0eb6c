import type { SlashPanelProps } from "./composerParts";
import { SlashCommands } from "./SlashCommands";
import { slashQuery } from "./slashRules";

/** Offers the session's commands while the text is a slash and the beginning of a name. */
export function SlashPanel({ sessionId, text, onPick }: SlashPanelProps) {
  const query = slashQuery(text);
  return query === undefined ? null : (
    <SlashCommands sessionId={sessionId} query={query} onPick={onPick} />
  );
}
