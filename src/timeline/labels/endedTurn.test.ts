/*
 * Checks that settling an ended turn closes its open tool calls, and that a turn with nothing to
 * close comes back untouched. Identity matters as much as content here, so several checks use
 * toBe.
 */
import { expect, test } from "vitest";
import { settleEndedTurn, type ToolNode, type Turn } from "./endedTurn";

const tool = (
  key: string,
  payload: Partial<ToolNode["tool"]>,
  more: Partial<ToolNode> = {},
): ToolNode => ({
  kind: "tool",
  key,
  tool: { tool_call_id: key, ...payload },
  ...more,
});
/**
 * Both lists hold the same node objects, as the identity check on steps needs.
 */
const turn = (end: string | undefined, ...tools: ToolNode[]): Turn => ({
  end,
  tools,
  steps: tools,
});

test("calls that the turn left open are closed, in both lists as the same objects", () => {
  const running = { step_id: "s", status: "running" };
  // The child alone makes its finished parent count as open, so settling has to go down a level.
  const child = tool("c", { phase: "output" });
  const settled = settleEndedTurn(
    turn(
      "stop",
      tool("a", { phase: "started" }, { step: running }),
      tool("b", { phase: "finished", subagent: {} }, { children: [child] }),
    ),
  );
  expect(settled.tools).toMatchObject([
    {
      tool: { phase: "finished", interrupted: true },
      step: { status: "completed", result_text: "已中断" },
    },
    { tool: { phase: "finished", subagent: {} }, children: [{ tool: { interrupted: true } }] },
  ]);
  // The parent had reported its own end; the interruption belongs to the child and must not spread
  // upwards.
  expect(settled.tools[1]?.tool.interrupted).toBeUndefined();
  expect(settled.steps[0]).toBe(settled.tools[0]);
});

test.each([
  ["still runs", turn(undefined, tool("a", { phase: "started" }))],
  ["has only finished calls", turn("done", tool("a", { phase: "finished" }))],
  [
    "left a subagent in the background",
    turn("done", tool("a", { phase: "started", subagent: { background: true } })),
  ],
])("a turn that %s stays the same object", (_name, given) => {
  // toEqual would also pass for a fresh copy; toBe proves that none was made.
  expect(settleEndedTurn(given)).toBe(given);
});
