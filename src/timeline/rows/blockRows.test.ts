import { eventsOf } from "@testing/sessionLog";
import { describe, expect, it } from "vitest";
import { headLabelMsg, runElapsedMs, runState } from "../labels/runHead";
import type { DisplayRow } from "./displayRow";
import { RowsDeriver } from "./rowsDeriver";

type Entry = Parameters<typeof eventsOf>[0][number];

const tool = (id: string, more = {}): Entry => [
  "tool",
  { tool_call_id: id, tool: "Bash", ...more },
];
const subagent = (id: string, more = {}): Entry => tool(id, { tool: "Task", ...more });
const thinking = (ms: number, text = "Let me see", more = {}): Entry => [
  "thinking",
  { text, duration_ms: ms, ...more },
];
const answer = (text: string, more = {}): Entry => [
  "message",
  { role: "assistant", text, message_id: text || "empty", ...more },
];
const status = (name: string, more = {}): Entry => ["status", { status: name, ...more }];
const START = status("turn_started");
const END = status("turn_completed");

function rowsOf(entries: Entry[]): readonly DisplayRow[] {
  const deriver = new RowsDeriver();
  deriver.append(eventsOf(entries));
  return deriver.rows;
}

/** The kind of each row, with the tool calls of a group or what else tells rows apart. */
function outline(entries: Entry[]): string[] {
  return rowsOf(entries).map((row) => {
    switch (row.kind) {
      case "actionGroup":
        return row.tools.map((call) => call.tool_call_id).join("+");
      case "subagent":
        return `subagent ${row.toolCallId}${row.grouped ? " grouped" : (row.group ?? []).join()}`;
      case "answerChunk":
        return row.markdown;
      default:
        return row.kind;
    }
  });
}

const step = { step_id: "s1" };

it.each<[string, Entry[], string[]]>([
  ["calls of a step stand together", [tool("a", step), tool("b", step), tool("c")], ["a+b", "c"]],
  ["short thinking doesn't part them", [tool("a"), thinking(1000), tool("b")], ["a+b", "thinking"]],
  ["nor does blank thinking", [tool("a"), thinking(5000, " "), tool("b")], ["a+b", "thinking"]],
  ["long thinking does", [tool("a"), thinking(5000), tool("b")], ["a", "thinking", "b"]],
  [
    "several short thoughts in a row are as good as a long one",
    [tool("a"), thinking(2000), thinking(2000), tool("b")],
    ["a", "thinking", "thinking", "b"],
  ],
  [
    "new sessions stand by themselves",
    [tool("a", { tool: "session_spawn" }), tool("b", { tool: "session_spawn" }), tool("c")],
    ["a+b", "c"],
  ],
  [
    "what happens inside a subagent shows with it",
    [
      subagent("a"),
      tool("b", { parent_tool_use_id: "a" }),
      answer("x", { parent_tool_use_id: "a" }),
    ],
    ["subagent a"],
  ],
  [
    "so does a subagent's plan that was told before the subagent's call",
    [["plan", { plan_id: "p", items: [{}], parent_tool_use_id: "a" }], subagent("a")],
    ["subagent a"],
  ],
  [
    "subagents in a row are drawn by the first",
    [subagent("a"), subagent("b"), answer("x"), subagent("c")],
    ["subagent aa,b", "subagent b grouped", "x", "subagent c"],
  ],
  ["an answer without a text has a row", [answer("")], [""]],
  [
    "unless it shows something",
    [answer("", { attachments: [{ ref: "f", kind: "image" }] })],
    ["media"],
  ],
])("%s", (_name, entries, rows) => {
  expect(outline(entries)).toEqual(rows);
});

it("reads thoughts in a row as one, and gives rows with the same id keys of their own", () => {
  const id = { message_id: "m" };
  const rows = rowsOf([thinking(1000, "One", id), thinking(2000, " ", id), thinking(500, "Two")]);
  expect(rows).toMatchObject([
    { key: "1:thinking:m", segment: { durationMs: 3500, text: "One\nTwo" } },
    { key: "1:thinking:m~1", merged: true },
    { key: "1:thinking:s3", merged: true },
  ]);
});

it("leaves no trace of a plan that the agent has emptied, nor takes the answer before it for work", () => {
  const plan = (items: object[]): Entry => ["plan", { plan_id: "p", items }];
  const turn = [START, answer("Done"), plan([{ title: "Sow" }]), plan([]), END];
  const rows = rowsOf(turn).filter(({ kind }) => kind !== "turnGap" && kind !== "result");
  expect(rows).toMatchObject([{ kind: "runHead", process: [] }, { markdown: "Done" }]);
});

it("counts the calls inside a subagent at any depth", () => {
  const inside = (parent: string) => ({ parent_tool_use_id: parent });
  const rows = rowsOf([subagent("a"), subagent("b", inside("a")), tool("c", inside("b"))]);
  expect(rows).toMatchObject([{ toolCallId: "a", stepCount: 2 }]);
  const group = rowsOf([subagent("a"), subagent("b"), tool("c", inside("b"))]);
  expect(group).toMatchObject([{ toolCallId: "a", stepCount: 0 }, { grouped: true }]);
});

it("names a switch of models in both languages", () => {
  const to = { model: "m2", src: "user_subscription", gid: "g" };
  const change = (from: string) =>
    rowsOf([status("model_switched", { model_switch: { from: { model: from }, to } })])[0];
  expect(change("m1")).toMatchObject({
    text: "已切换到 m2 · 订阅",
    msg: { en: "Switched to m2 · Subscription" },
  });
  expect(change("m2")).toMatchObject({
    msg: { zh: "已切换到 订阅", en: "Switched to Subscription" },
  });
});

describe("the heads of a turn that asks", () => {
  const HOUR = 3600;
  const ask = (id: string, more = {}): Entry => ["approval", { approval_id: id, ...more }];
  const allow = (id: string) => status("approval_resolved", { approval_id: id, decision: "allow" });
  const steer = status("turn_stopped", { reason: "steered" });

  /** Each event comes at its second. */
  function heads(entries: [second: number, entry: Entry][]): string[] {
    const at = (second: number) => new Date(Date.UTC(2026, 2, 2, 9) + second * 1000).toISOString();
    const rows = rowsOf(
      entries.map(([second, [type, payload]]) => [type, payload, { created_at: at(second) }]),
    );
    return rows.flatMap((row) => {
      if (row.kind !== "runHead") return row.kind === "approval" ? ["request"] : [];
      const state = runState(false, row.end, row.requests);
      return headLabelMsg(state, runElapsedMs(row, state, Date.parse(at(99 * HOUR)))).en;
    });
  }

  it.each<[string, [number, Entry][], string[]]>([
    [
      "leave out the wait that steering ended, also a second time",
      [
        [0, START],
        [20, ask("a")],
        [8 * HOUR, steer],
        [8 * HOUR, START],
        [8 * HOUR + 5, ask("b")],
        [9 * HOUR, steer],
        [9 * HOUR, START],
        [9 * HOUR + 10, END],
      ],
      ["Worked for 20s", "request", "Worked for 25s", "request", "Worked for 35s"],
    ],
    [
      "leave out the wait for the first of two requests when the second is answered first",
      [
        [0, START],
        [10, ask("a")],
        [10, ask("b")],
        [60, allow("b")],
        [3 * HOUR, allow("a")],
        [3 * HOUR + 15, END],
      ],
      ["Worked for 10s", "request", "request", "Worked for 15s"],
    ],
    [
      "tell how the turn ended above a request that ended with it",
      [
        [0, START],
        [5, ask("a")],
        [HOUR, status("turn_stopped")],
      ],
      ["Stopped · Worked for 5s", "request"],
    ],
    [
      "leave out a wait that the service counts",
      [
        [0, START],
        [5, ask("a")],
        [HOUR, status("turn_completed", { timing: { duration_ms: HOUR * 1000 } })],
      ],
      ["Worked for 5s", "request"],
    ],
    [
      "go on while a subagent in the background asks, also one of an earlier turn",
      [
        [0, START],
        [0, subagent("s", { subagent: { background: true } })],
        [10, ask("a", { parent_tool_use_id: "s" })],
        [11, allow("a")],
        [300, END],
        [400, START],
        [410, ask("b", { parent_tool_use_id: "s" })],
        [500, allow("b")],
        [520, steer],
        [520, START],
        [540, END],
      ],
      ["Worked for 5m 0s", "request", "Worked for 2m 0s", "request", "Worked for 2m 20s"],
    ],
    ["name no time when nobody knows the end", [[0, START]], ["Done"]],
  ])("%s", (_name, entries, expected) => {
    expect(heads(entries)).toEqual(expected);
  });
});

describe("a collapsed run", () => {
  /** What each run leaves visible. */
  function visible(entries: Entry[]): string[][] {
    const rows = rowsOf([START, ...entries]);
    const names = outline([START, ...entries]);
    const hidden = new Set(rows.flatMap((row) => (row.kind === "runHead" ? row.process : [])));
    const runs: string[][] = [];
    rows.forEach((row, at) => {
      if (row.kind === "runHead") runs.push([]);
      else if (!hidden.has(row.key)) runs.at(-1)?.push(names[at] ?? "");
    });
    return runs;
  }
  const approval = (more = {}): Entry => ["approval", { approval_id: "p", ...more }];
  const allowed = status("approval_resolved", { approval_id: "p", decision: "allow" });
  const ASKED_BESIDE_SUBAGENT = [subagent("a"), approval(), allowed];

  it.each<[string, Entry[], string[][]]>([
    [
      "shows the final answer and the result",
      [tool("a"), answer("x"), tool("b"), answer("y"), answer("z"), END],
      [["y", "z", "result"]],
    ],
    ["hides steps that come after the result", [answer("x"), END, tool("a")], [["x", "result"]]],
    [
      "shows the last answer of a steered run, though steps followed it",
      [
        tool("a"),
        answer("x"),
        answer("y"),
        tool("b"),
        status("turn_stopped", { reason: "steered" }),
      ],
      [["x", "y"]],
    ],
    [
      "is followed by another behind an answered approval",
      [tool("a"), answer("x"), approval(), allowed, tool("b"), answer("y"), END],
      [["approval"], ["y", "result"]],
    ],
    [
      "shows what a subagent in the background asks",
      [
        subagent("s", { subagent: { background: true } }),
        tool("a"),
        approval({ parent_tool_use_id: "s" }),
        tool("b"),
        answer("y"),
        END,
      ],
      [["approval", "y", "result"]],
    ],
  ])("%s", (_name, entries, runs) => {
    expect(visible(entries)).toEqual(runs);
  });

  it("puts late steps in front of the answer", () => {
    expect(outline([START, answer("x"), END, tool("a")])).toEqual([
      "turnGap",
      "runHead",
      "a",
      "x",
      "result",
    ]);
  });

  it.each<[string, Entry[], true | undefined]>([
    ["help at the desktop is asked for", [approval({ kind: "desktop_help" })], true],
    [
      "a subagent still runs behind it",
      [subagent("a", { subagent: { background: true } }), END],
      true,
    ],
    [
      "the run failed",
      [subagent("a", { subagent: { background: true } }), status("run_failed")],
      undefined,
    ],
    ["a request was answered while a subagent works on", ASKED_BESIDE_SUBAGENT, true],
    [
      "that subagent has ended, too",
      [...ASKED_BESIDE_SUBAGENT, subagent("a", { phase: "finished" })],
      undefined,
    ],
    ["the turn ended without a word of that subagent", [...ASKED_BESIDE_SUBAGENT, END], undefined],
    ["nobody knows whether a turn ended, nor its subagent", [subagent("a")], undefined],
    ["all is done", [tool("a"), END], undefined],
  ])("stays open or not when %s", (_name, entries, forceOpen) => {
    const [head] = rowsOf([START, ...entries]).filter((row) => row.kind === "runHead");
    expect(head).toBeDefined();
    expect(head?.forceOpen).toBe(forceOpen);
  });
});
