import { eventsOf } from "@testing/sessionLog";
import { expect, test } from "vitest";
import type { DisplayRow, RunHeadRow } from "@/timeline/rows/displayRow";
import { RowsDeriver } from "@/timeline/rows/rowsDeriver";
import { isRunOpen, lastRunHead, runHasWork, visibleRows } from "./runRules";
import { timelineData } from "./timelineData";

const HEAD: RunHeadRow = {
  key: "1:runHead:tn1",
  kind: "runHead",
  turnId: "1",
  runId: "tn1",
  approvals: [],
  process: ["work"],
};
const ASKING = { ...HEAD, approvals: [{ resolved: false }] };
const foldedByUser = new Map([["tn1", false]]);
const openedByUser = new Map([["tn1", true]]);
const choices = new Map<string, boolean>();

test.each<[string, RunHeadRow, Parameters<typeof isRunOpen>[1], boolean]>([
  ["at work", HEAD, { isLive: true, choices }, true],
  ["without an end, though nothing runs", HEAD, { isLive: false, choices }, false],
  ["done", { ...HEAD, end: "done" }, { isLive: false, choices }, false],
  [
    "done while its reader stands in it",
    { ...HEAD, end: "done" },
    { isLive: false, choices, isReadIn: true },
    true,
  ],
  ["failed", { ...HEAD, end: "fail" }, { isLive: false, choices }, true],
  [
    "done, opened by the user",
    { ...HEAD, end: "done" },
    { isLive: false, choices: openedByUser },
    true,
  ],
  ["at work, folded by the user", HEAD, { isLive: true, choices: foldedByUser }, false],
  [
    "at work, cut off from one that the user had folded",
    { ...HEAD, runId: "tn1~a1" },
    { isLive: true, choices: foldedByUser },
    true,
  ],
  [
    "done, cut off twice from one that the user had opened",
    { ...HEAD, runId: "tn1~a1~a2", end: "done" },
    { isLive: false, choices: openedByUser },
    true,
  ],
  ["with a question, folded by the user", ASKING, { isLive: true, choices: foldedByUser }, true],
])("a run %s", (_name, head, opening, open) => {
  expect(isRunOpen(head, opening)).toBe(open);
});

function rowsOf(entries: Parameters<typeof eventsOf>[0]): readonly DisplayRow[] {
  const deriver = new RowsDeriver();
  deriver.append(eventsOf(entries));
  return deriver.rows;
}

const kinds = (rows: readonly { kind: string }[]) => rows.map(({ kind }) => kind).join(" ");

test("a folded run leaves its head and its answer, the newest first", () => {
  const rows = rowsOf([
    ["message", { role: "user", text: "Fix it" }],
    ["status", { status: "turn_started" }],
    ["thinking", { message_id: "th1", text: "Hm", duration_ms: 800 }],
    ["message", { role: "assistant", message_id: "m1", text: "Let me look." }],
    ["tool", { tool_call_id: "t1", tool: "Bash", phase: "finished" }],
    ["message", { role: "assistant", message_id: "m2", text: "It is fixed." }],
    ["status", { status: "turn_completed" }],
  ]);
  expect(
    kinds(
      timelineData(
        visibleRows(rows, () => false),
        [],
      ),
    ),
  ).toBe("result answerChunk runHead user");
  expect(
    kinds(
      timelineData(
        visibleRows(rows, () => true),
        [],
      ),
    ),
  ).toBe("result answerChunk actionGroup answerChunk runHead user");
  expect(visibleRows(rows, () => true)).toBe(rows);
});

test("the newest run is the one that answers the newest message", () => {
  const first = [
    ["message", { role: "user", text: "Fix it" }],
    ["status", { status: "turn_started" }],
    ["tool", { tool_call_id: "t1", tool: "Bash", phase: "finished" }],
  ] as const;
  const running = rowsOf(first);
  expect([lastRunHead(running)?.runId, runHasWork(running)]).toEqual(["tn2", true]);
  const asked = rowsOf([
    ...first,
    ["status", { status: "turn_completed" }],
    ["message", { role: "user", text: "And now?" }],
  ]);
  expect([lastRunHead(asked), runHasWork(asked)]).toEqual([undefined, false]);
});
