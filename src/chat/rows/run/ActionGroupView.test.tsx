import { byRole, press, render } from "@testing/render";
import { expect, test } from "vitest";
import { keyed } from "@/core/keyed";
import type { ToolPayload } from "@/timeline/payloads";
import type { ActionGroupRow } from "@/timeline/rows/displayRow";
import { ActionGroupView } from "./ActionGroupView";

const command = (id: string, fields: Partial<ToolPayload>): ToolPayload => ({
  tool_call_id: id,
  tool: "Bash",
  input: { command: `make ${id}` },
  phase: "finished",
  ...fields,
});

const step = (tools: ToolPayload[], status?: string): ActionGroupRow => ({
  key: "k",
  kind: "actionGroup",
  turnId: "1",
  seq: 1,
  stepId: "s",
  tools,
  toolTimes: keyed(),
  step: { step_id: "s", title: "Built the parts", ...(status && { status }) },
});

test.each([
  ["at work", true, undefined, true],
  ["its run has ended without a word", false, undefined, false],
  ["the step is over, whatever its call says", true, "completed", false],
])("a call that began: %s", async (_name, live, status, running) => {
  const row = step([command("lid", { phase: "started" })], status);
  const { host } = await render(<ActionGroupView row={row} live={live} />);
  const head = byRole("button");
  expect(head.textContent).toBe(running ? "Ran make lid" : "Built the parts");
  await press(head);
  expect(host.textContent).toContain(running ? "Runningmake lid" : "Ranmake lid");
  expect(host.querySelectorAll('[role="progressbar"]')).toHaveLength(running ? 1 : 0);
});

test("an opened step shows one output at a time", async () => {
  const row = step([
    command("lid", { output: "the lid is done\n", exit_code: 0 }),
    command("box", { output: "no wood left", exit_code: 2 }),
    command("key", { output: " \n" }),
  ]);
  const { host } = await render(<ActionGroupView row={row} live={false} />);
  await press(byRole("button"));
  await press(byRole("button", "Ranmake lidexit 0"));
  expect(host.textContent).toContain("the lid is done");
  await press(byRole("button", "Ranmake boxexit 2"));
  expect(host.textContent).toContain("no wood left");
  expect(host.textContent).not.toContain("the lid is done");
  expect(host.querySelectorAll('[role="button"]')).toHaveLength(3);
});
