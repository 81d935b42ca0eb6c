import { render } from "@testing/render";
import { expect, test } from "vitest";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import type { SubagentsResult } from "@/timeline/subagents/subagentsResult";
import { createSubagentsStore, setSessionSubagents } from "@/timeline/subagents/subagentsStore";
import { TaskSummary } from "./TaskSummary";

test.each<[number, string[], string]>([
  [0, [], ""],
  [1, [], "Changed 1 file+5−2"],
  [0, ["queued", "wait"], "Started 2 sub-agents2 running"],
  [0, ["done", "run", "failed"], "Started 3 sub-agents2 done · 1 running"],
  [3, ["done", "stopped"], "Changed 3 files+5−22 sub-agents finished"],
])("%i changed files and the subagents %j", async (files, statuses, text) => {
  const subagents = createSubagentsStore();
  const byId = new Map(statuses.map((status, at) => [`s${at}`, { status }]));
  const result = { ids: [...byId.keys()], byId } as unknown as SubagentsResult;
  setSessionSubagents(subagents, "s", result);
  const { host } = await render(
    <ServicesProvider value={{ stores: { subagents } } as Services}>
      <TaskSummary sessionId="s" files={files} add={5} del={2} />
    </ServicesProvider>,
  );
  expect(host.textContent).toBe(text);
});
