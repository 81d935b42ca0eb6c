import { eventsOf } from "@testing/sessionLog";
import { expect, it } from "vitest";
import { latestSteps, stepResult } from "./stepResult";

it("a step tells what its latest event says, once it has ended", () => {
  const steps = latestSteps(
    eventsOf([
      ["step", { step_id: "edit", status: "running", added: 1 }],
      ["step", { step_id: "test", status: "running", result_text: "so far" }],
      ["tool", { step_id: "edit", tool_call_id: "t" }],
      ["step", { step_id: "edit", status: "completed", added: 3 }],
      ["step", {}, { payload: undefined }],
      ["step", { step_id: "look", status: "completed" }],
      ["step", { step_id: "sum", status: "completed", result_text: "12 passed", removed: 1 }],
    ]),
  );
  expect([...steps].map(([id, step]) => [id, stepResult(step)])).toEqual([
    ["edit", { add: 3, del: 0 }],
    ["test", undefined],
    ["look", undefined],
    ["sum", "12 passed"],
  ]);
});
