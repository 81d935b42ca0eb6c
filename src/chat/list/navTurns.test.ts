import { eventsOf } from "@testing/sessionLog";
import { expect, test } from "vitest";
import { RowsDeriver } from "@/timeline/rows/rowsDeriver";
import { summaryBefore } from "./answerSummary";
import { countTurns, navTurns } from "./navTurns";

const answer = (id: string, text: string) =>
  ["message", { role: "assistant", message_id: id, text }] as const;
const tool = (id: string) =>
  ["tool", { tool_call_id: id, tool: "Bash", phase: "finished" }] as const;

const deriver = new RowsDeriver();
deriver.append(
  eventsOf([
    ["message", { role: "user", text: "\nFix it\nplease" }],
    ["status", { status: "turn_started" }],
    answer("m1", "Let me look."),
    tool("t1"),
    answer("m2", "It is fixed."),
    answer("m3", "# Result"),
    ["status", { status: "turn_completed" }],
    ["message", { role: "user", text: "Once more", clientMsgId: "wb_auto_resume_1" }],
    ["message", { role: "user", text: "Thanks" }],
    ["status", { status: "turn_started" }],
    answer("m4", "One moment."),
    tool("t2"),
    [
      "message",
      { role: "user", text: "", attachments: [{ kind: "file", ref: "f1", name: "plan.pdf" }] },
    ],
  ]),
);

test("the map has the people's messages, each with what was said last", () => {
  expect(navTurns(deriver.rows).map(({ text, reply }) => [text, reply])).toEqual([
    ["Fix it", "It is fixed.\n\n# Result"],
    ["Thanks", undefined],
    ["plan.pdf", undefined],
  ]);
  expect(countTurns(deriver.rows)).toBe(3);
});

test("a long message and a long answer are not cut through a character", () => {
  const long = new RowsDeriver();
  const text = `!${"🐈".repeat(150)}`;
  long.append(eventsOf([["message", { role: "user", text }], answer("m1", text)]));
  expect(navTurns(long.rows)).toMatchObject([
    { text: `!${"🐈".repeat(59)}`, reply: `!${"🐈".repeat(99)}` },
  ]);
});

test("an answer is copied whole, its messages as paragraphs, and forked at its end", () => {
  const result = deriver.rows.find(({ kind }) => kind === "result");
  expect(summaryBefore(deriver.rows, result?.key ?? "")).toEqual({
    text: "Let me look.\n\nIt is fixed.\n\n# Result",
    seq: 6,
  });
  expect(summaryBefore(deriver.rows, "gone")).toEqual({ text: "" });
});
