import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
import { subSessionIds } from "../../panel/subagents/subSessionIds";
import { SpawnCard } from "./SpawnCard";

test.each([
  ["archived", "completed", "Sub-session · Sow", true],
  ["archived", "interrupted", "Sub-session · Sow", false],
  ["archived", "failed", "Sub-session · SowFailed", false],
  ["idle", undefined, "Sub-session · Sow", true],
  ["suspended", undefined, "Sub-session · Sow", false],
])("a sub-session that is %s, last turn %s", async (state, last_turn_outcome, text, isDone) => {
  const output = { session_id: "kid", title: "Sow" };
  const tool = { tool_call_id: "c", phase: "finished", output: JSON.stringify(output) };
  const { host, services } = await renderWithService(<SpawnCard tool={tool} live={false} />, {
    prepare: ({ service }) =>
      service.sessions.add("usr_mara", {
        ...output,
        state,
        spawned: true,
        parent_session_id: "ses",
        last_turn_outcome,
      }),
  });
  expect(host.textContent).toBe(text);
  // Beside the icon that every card has.
  expect(host.querySelectorAll("svg")).toHaveLength(isDone ? 2 : 1);
  // Only its record lets the panel, which the card opens, lead on to it.
  expect(subSessionIds("ses")(services.stores.sessions.getState())).toEqual(["kid"]);
});
