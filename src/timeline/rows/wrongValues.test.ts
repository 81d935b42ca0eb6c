import {
  type Damage,
  damagedLogs,
  EVENT_KINDS,
  kindOf,
  pathsOf,
  SOUND_LOGS,
} from "@testing/damagedLogs";
import { eventsOf } from "@testing/sessionLog";
import { describe, expect, it, vi } from "vitest";
import type { SessionEvent } from "@/core/contract/session";
import { ENVELOPE_SHAPE, PAYLOAD_SHAPES } from "../fold/eventShapes";
import type { TimelineDeriverOptions } from "../fold/timelineDeriver";
import { SubagentsDeriver } from "../subagents/subagentsDeriver";
import type { DisplayRow } from "./displayRow";
import { RowsDeriver } from "./rowsDeriver";
import { sameData } from "./sameData";

/** Lets wrong values through, as a field would that no shape knows of. */
const UNREAD: TimelineDeriverOptions = { read: (event) => event };

/** Rows and subagents of a log that comes in the given pieces. */
function derive(
  pieces: readonly (readonly SessionEvent[])[],
  options: TimelineDeriverOptions = {},
) {
  const rows = new RowsDeriver(options);
  const subagents = new SubagentsDeriver(undefined, options.onThrown);
  for (const piece of pieces) {
    rows.append(piece);
    subagents.update(rows.blocks);
  }
  return { rows: rows.rows, subagents: [...subagents.result.byId.values()] };
}

/** What the rows show, each thing by a name that doesn't depend on the block or group it is in. */
function shown(rows: readonly DisplayRow[]): Set<string> {
  const names = rows.flatMap((row) => {
    if (row.kind === "actionGroup") return row.tools.map((tool) => callName(tool.tool_call_id));
    if (row.kind === "subagent") return callName(row.toolCallId);
    // A run that an approval began is named after all approvals before it, too.
    if (row.kind === "runHead") return `run ${row.runId.split("~").at(-1)}`;
    const words = "text" in row ? row.text : "markdown" in row && row.markdown;
    return JSON.stringify([row.key.replace(/^\d+:|~\d+$/g, ""), words]);
  });
  return new Set(names);
}

const callName = (id: unknown) => JSON.stringify(["call", id]);

const rowsOf = (log: readonly SessionEvent[]) => derive([log]).rows;

/** Many damages share these logs. */
const shownByLog = new WeakMap<readonly SessionEvent[], Set<string>>();

function shownIn(log: readonly SessionEvent[]): Set<string> {
  const names = shownByLog.get(log) ?? shown(rowsOf(log));
  shownByLog.set(log, names);
  return names;
}

/** What shows with the event, without it and without the field, and so is none of its business. */
function ofOtherEvents({ sound, withoutEvent, withoutField }: Damage): string[] {
  const others = [withoutEvent, withoutField].map(shownIn);
  return [...shownIn(sound)].filter((name) => others.every((names) => names.has(name)));
}

/** Checks that live and reopened are equal, and gives the rows. */
function rowsBothWays({ name, log, at }: Damage, options: TimelineDeriverOptions) {
  const reopened = derive([log], options);
  const cuts = [0, at, at + 1, at + 2, at + 6, log.length];
  const live = derive(
    cuts.slice(1).map((to, piece) => log.slice(cuts[piece], to)),
    options,
  );
  if (!sameData(live, reopened)) expect(live, name).toStrictEqual(reopened);
  return reopened.rows;
}

const withoutNulls = (rows: readonly DisplayRow[]) =>
  JSON.stringify(rows, (_field, value) => value ?? undefined);

describe("a wrong value in any one field of any event", () => {
  it.each(EVENT_KINDS)(
    "%s: nothing throws, the others keep their rows, null is as absent",
    (kind) => {
      for (const damage of damagedLogs(kind)) {
        const thrown: string[] = [];
        const onThrown = (where: string, error: unknown) => thrown.push(`${where}: ${error}`);
        const rows = rowsBothWays(damage, { onThrown });
        const names = shown(rows);
        const lost = ofOtherEvents(damage).filter((name) => !names.has(name));
        expect([...thrown, ...lost], damage.name).toEqual([]);
        if (damage.value !== null) continue;
        expect(withoutNulls(rows), damage.name).toBe(withoutNulls(rowsOf(damage.withoutField)));
      }
    },
  );

  it.each(EVENT_KINDS)(
    "%s: the others keep their rows also when no shape keeps the value out",
    (kind) => {
      for (const damage of damagedLogs(kind)) {
        const names = shown(rowsBothWays(damage, UNREAD));
        // All events of a tool call share its row.
        names.add(callName(damage.sound[damage.at]?.payload.tool_call_id));
        expect(
          ofOtherEvents(damage).filter((name) => !names.has(name)),
          damage.name,
        ).toEqual([]);
      }
    },
  );

  it("is tried on every kind of event and every field that the timeline reads", () => {
    const met = new Set<unknown>();
    for (const event of SOUND_LOGS.flat()) {
      met.add(kindOf(event));
      for (const path of pathsOf({ ...event, [event.type]: event.payload }))
        met.add(path.join("."));
    }
    const fields = pathsOf({ ...ENVELOPE_SHAPE, ...PAYLOAD_SHAPES }).map((path) => path.join("."));
    const all = [...EVENT_KINDS, ...fields];
    expect(all.filter((name) => !met.has(name))).toEqual([]);
  });
});

type Entry = Parameters<typeof eventsOf>[0][number];

const NO_TEXT = { toString: 1 };
const thinking = (text: unknown): Entry => ["thinking", { text }];
const tool = (tool_call_id: string, more = {}): Entry => ["tool", { tool_call_id, ...more }];
const status = (name: string, more = {}): Entry => ["status", { status: name, ...more }];

it.each([undefined, null, 7])(
  "an event whose payload is %s adds nothing, unless it is an error",
  (payload) => {
    const between = (type: string) =>
      rowsOf(eventsOf([tool("a"), [type, payload as never], tool("b")])).map((row) => row.kind);
    const { error: _, ...others } = PAYLOAD_SHAPES;
    for (const type of Object.keys(others)) expect(between(type), type).toEqual(["actionGroup"]);
    expect(between("error")).toEqual(["actionGroup", "error", "actionGroup"]);
  },
);

it("an event without a payload may be pointed at by a later one", () => {
  const undo = status("session_regrouped", { regroup: { kind: "moved_run", undo_of_seq: 2 } });
  const log = eventsOf([tool("a"), ["tool", null as never], tool("b"), undo]);
  const live = derive(log.map((event) => [event]));
  expect(live).toEqual(derive([log]));
});

/** A list that throws behind its first entry. */
const breakingOff = (first: string) =>
  Object.defineProperty([first], 1, {
    get() {
      throw new Error("Unreadable.");
    },
  });

it.each<[where: string, log: Entry[], rows: object[]]>([
  [
    // By then it has cleared the first of its messages.
    "indexing event 2",
    [
      ["message", { role: "user", clientMsgId: "c1", delivery_state: "awaiting_plan" }],
      status("plan_gate", { plan_gate: { state: "cleared", client_msg_ids: breakingOff("c1") } }),
    ],
    [{ kind: "user" }, { kind: "planGate", state: "open" }],
  ],
  [
    "folding event 2",
    [status("turn_started"), status("run_interrupted", { reason: NO_TEXT })],
    [{ kind: "turnGap" }, { kind: "runHead", end: "interrupt" }],
  ],
  [
    "the row of t-b",
    [tool("a"), tool("b", { tool: NO_TEXT }), tool("c")],
    [{ tools: [{ tool_call_id: "a" }, { tool_call_id: "c" }] }],
  ],
  [
    "the rows from event 1 on",
    [thinking("Hm"), thinking(7)],
    [{ text: "Hm" }, { kind: "thinking" }],
  ],
  [
    "a step of a subagent",
    [tool("a", { tool: "Task" }), tool("b", { tool: 7, parent_tool_use_id: "a" })],
    [{ kind: "subagent" }],
  ],
])("a throw in %s is reported, and leaves nothing half done", (where, entries, rows) => {
  const log = eventsOf([...entries, ["message", { role: "assistant", text: "Done." }]]);
  for (const pieces of [[log], log.map((event) => [event])]) {
    const onThrown = vi.fn();
    const derived = derive(pieces, { ...UNREAD, onThrown });
    expect(derived.rows).toMatchObject([...rows, { markdown: "Done." }]);
    expect(onThrown).toHaveBeenCalledWith(where, expect.any(Error));
  }
});
