import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
import { subSessionIds } from "../../panel/subagents/subSessionIds";
import { SpawnCard } from "./SpawnCard";

test.each([
  ["completed", "Sub-session · Sow", true],
  ["interrupted", "Sub-session · Sow", false],
  ["failed", "Sub-session · SowFailed", false],
])("an archived sub-session whose last turn was %s", async (last_turn_outcome, text, isDone) => {
  const output = { session_id: "kid", title: "Sow" };
  const tool = { tool_call_id: "c", phase: "finished", output: JSON.stringify(output) };
  const { host, services } = await renderWithService(<SpawnCard tool={tool} live={false} />, {
    prepare: ({ service }) =>
      service.sessions.add("usr_mara", {
        ...output,
        state: "archived",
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
