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
const UPDATED: Events = [["status", { status: "run_interrupted", reason: "runner_upgrade" }]];

test.each<[string, Events, boolean, string[]]>([
  ["an error that ends the newest turn", [...ASKED, ...FAILED], false, ["It broke"]],
  ["the same while the agent works again", [...ASKED, ...FAILED], true, []],
  ["an error before another message", [...ASKED, ...FAILED, ...ASKED], false, []],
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
