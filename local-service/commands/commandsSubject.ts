/*
 * Answers with the slash commands for a session that is looked up under the caller's id. The list
 * depends on the language alone; anything but "zh" gets English.
 */
import { defineOperations } from "../operation";
import { requiredText } from "../params";
import type { Subject } from "../subject";
import { offeredCommands } from "./offeredCommands";

const operations = defineOperations({
  "session.ListSlashCommands": ({ sessions }, { user_id }, params) => {
    sessions.get(user_id, requiredText(params, "session_id"));
    return { commands: offeredCommands(params.lang === "zh" ? "zh" : "en") };
  },
});

export const commandsSubject: Subject = { create: () => ({}), operations };
