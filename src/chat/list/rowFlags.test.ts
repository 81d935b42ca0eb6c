import { eventsOf } from "@testing/sessionLog";
import { expect, test } from "vitest";
import { RUNNER_UPGRADE_INTERRUPT_TEXT as UPGRADED } from "@/timeline/fold/turnEndTexts";
import { RowsDeriver } from "@/timeline/rows/rowsDeriver";
import { rowFlags } from "./rowFlags";

type Events = Parameters<typeof eventsOf>[0];

const ASKED: Events = [
  ["message", { role: "user", text: "Fix it" }],
  ["status", { status: "turn_started" }],
  ["tool", { tool_call_id: "t1", tool: "Bash", phase: "started" }],
];
const FAILED: Events = [
  ["error", { code: "internal", message: "It broke", retryable: true }],
  ["status", { status: "run_failed" }],
];
const DONE: Events = [["status", { status: "turn_completed" }]];
const BY_TIMER: Events = [["message", { role: "user", text: "Water them", trigger: "timer" }]];
const BY_SUBAGENTS: Events = [
  ["message", { role: "user", text: "All have finished", trigger: "subagents" }],
  ["status", { status: "turn_started" }],
];
const UPDATED: Events = [["status", { status: "run_interrupted", reason: "runner_upgrade" }]];

test.each<[string, Events, boolean, string[]]>([
  ["an error that ends the newest turn", [...ASKED, ...FAILED], false, ["It broke"]],
  ["the same while the agent works again", [...ASKED, ...FAILED], true, []],
  ["an error before another message", [...ASKED, ...FAILED, ...ASKED], false, []],
  ["an error in a turn that a timer began", [...ASKED, ...BY_TIMER, ...FAILED], false, []],
  [
    "an error after subagents that the message had started",
    [...ASKED, ...DONE, ...BY_SUBAGENTS, ...FAILED],
    false,
    [],
  ],
  [
    "an error with which the turn ended well",
    [...ASKED, ...FAILED.slice(0, 1), ...DONE],
    false,
    ["It broke"],
  ],
  ["a note on an update that broke off the turn", [...ASKED, ...UPDATED], false, [UPGRADED]],
  ["the same note before another message", [...ASKED, ...UPDATED, ...ASKED], false, []],
])("a retry for %s", (_name, events, busy, texts) => {
  const deriver = new RowsDeriver();
  deriver.append(eventsOf(events));
  const { retry } = rowFlags(deriver.rows, busy);
  const offering = deriver.rows.filter(({ key }) => retry.has(key));
  expect(offering.map((row) => "text" in row && row.text)).toEqual(texts);
});

const STOPPED: Events = [["status", { status: "turn_stopped" }]];
const AGAIN: Events = [...ASKED.slice(0, 2), ["tool", { tool_call_id: "t2", phase: "started" }]];

test.each<[string, Events, boolean[]]>([
  ["the turn in progress", [...ASKED, ...STOPPED, ...AGAIN], [false, true]],
  ["nothing, until the next turn shows", [...ASKED, ...STOPPED], [false]],
])("live while the agent works: %s", (_name, events, expected) => {
  const deriver = new RowsDeriver();
  deriver.append(eventsOf(events));
  const calls = deriver.rows.filter(({ kind }) => kind === "actionGroup");
  const { live } = rowFlags(deriver.rows, true);
  expect(calls.map(({ key }) => live.has(key))).toEqual(expected);
});
