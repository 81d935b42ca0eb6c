import { expect, test } from "vitest";
import type { SideChatEvent, SideChatTurn } from "@/core/contract/sideChat";
import { applyEvent, historyOf, mergeTurn, type SideTurn } from "./turns";

const turn = (fields: Partial<SideTurn>): SideTurn => ({
  turn_id: "t",
  client_msg_id: "c",
  state: "streaming",
  attempt: 1,
  ...fields,
});

const event = (fields: Partial<SideChatEvent>): SideChatEvent => ({
  side_chat_id: "s",
  turn_id: "t",
  attempt: 1,
  seq: 0,
  kind: "delta",
  ...fields,
});

test("an answer grows, names its steps and ends with its final text, if that is told", () => {
  const events: Partial<SideChatEvent>[] = [
    { kind: "started" },
    { kind: "tool", tool_summary: "Read a file", tool_name: "Read" },
    { kind: "tool", tool_name: "Bash" },
    { text: "Two " },
    { text: "beans" },
  ];
  const grown = events.map(event).reduce(applyEvent, turn({ state: "queued" }));
  expect(grown).toEqual(turn({ output: "Two beans", tool_steps: ["Read a file", "Bash"] }));
  expect(applyEvent(grown, event({ kind: "completed" })).output).toBe("Two beans");
  expect(applyEvent(grown, event({ kind: "stopped", text: "Two" })).output).toBe("Two");
});

test("another attempt begins without what the last one left, and nothing wakes one that has ended", () => {
  const failed = turn({
    state: "failed",
    output: "Tw",
    tool_steps: ["Bash"],
    error_code: "timeout",
  });
  expect(applyEvent(failed, event({ attempt: 2, kind: "started" }))).toEqual(turn({ attempt: 2 }));
  expect(applyEvent(failed, event({ text: "o" }))).toBe(failed);
});

test.each<[string, Partial<SideTurn>, Partial<SideChatTurn>, string | undefined]>([
  ["an end that went unheard", { output: "Tw" }, { state: "completed", output: "Two" }, "Two"],
  ["pieces that went unheard", { output: "To" }, { output: "Two be" }, "Two be"],
  ["less than has come since", { output: "Two beans" }, { output: "Two be" }, "Two beans"],
  ["a late word of an answer that has ended", { state: "stopped" }, { output: "Two" }, undefined],
  ["an earlier attempt", { attempt: 2 }, { state: "completed", output: "Two" }, undefined],
  ["a later attempt", { output: "Two" }, { attempt: 2 }, undefined],
  ["another turn", { output: "Two" }, { turn_id: "u", output: "Three" }, "Two"],
])("the service tells %s", (_case, held, told, output) => {
  expect(mergeTurn(turn(held), turn(told)).output).toBe(output);
});

test("the history has every question and each whole answer, and the latest hundred of them", () => {
  const turns = (["failed", "completed", "stopped", "streaming"] as const).map((state, index) =>
    turn({ state, input: `q${index}`, output: `a${index}` }),
  );
  expect(historyOf(turns).map(({ text }) => text)).toEqual(["q0", "q1", "a1", "q2", "a2", "q3"]);
  const many = Array.from({ length: 70 }, () => turns[1] ?? turn({}));
  expect(historyOf(many)).toHaveLength(100);
});
