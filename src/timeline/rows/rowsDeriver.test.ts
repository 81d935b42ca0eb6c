import { disorderedLog, editedLog, eventsOf, inPieces } from "@testing/sessionLog";
import { describe, expect, it } from "vitest";
import type { SessionEvent } from "@/core/contract/session";
import { SubagentsDeriver } from "../subagents/subagentsDeriver";
import type { DisplayRow } from "./displayRow";
import { RowsDeriver } from "./rowsDeriver";
import { sameData } from "./sameData";

function rowsAtOnce(log: readonly SessionEvent[], forkLastSeq?: number): readonly DisplayRow[] {
  const deriver = new RowsDeriver({ forkLastSeq });
  deriver.append(log);
  return deriver.rows;
}

/** How everything that shows has ended, by name. */
function endsIn(rows: RowsDeriver): Map<string, unknown> {
  const subagents = new SubagentsDeriver();
  subagents.update(rows.blocks, { sessionIdle: true });
  const ends = rows.rows.flatMap((row): [string, unknown][] => {
    switch (row.kind) {
      case "turnGap":
        return [[`turn ${row.seq}`, [row.end, row.endedAt]]];
      case "approval":
        return [[row.approvalId, [row.resolved, row.decision, row.voided, row.resolvedAt]]];
      case "actionGroup":
        return row.tools.map(({ tool_call_id: id, phase, output }) => [
          id,
          [phase, output, row.toolTimes[id]?.endAt, row.step?.status],
        ]);
      default:
        return [];
    }
  });
  for (const { id, status, endedAt, steps } of subagents.result.byId.values()) {
    ends.push([`subagent ${id}`, [status, endedAt]]);
    for (const step of steps) ends.push([`step ${step.key}`, [step.status, step.endedAt]]);
  }
  return new Map(ends);
}

type Edit = { from_seq?: number; new_seq?: number };

const SEEDS = Array.from({ length: 25 }, (_, index) => index + 1);

describe("rows of a log", () => {
  it.each(SEEDS)("are the same however the log comes in, seed %i", (seed) => {
    const log = disorderedLog({ seed, events: 400 });
    const forkLastSeq = seed % 3 === 0 ? 50 : undefined;
    const expected = rowsAtOnce(log, forkLastSeq);
    for (const most of [1, 5, 60]) {
      const deriver = new RowsDeriver({ forkLastSeq });
      for (const piece of inPieces(log, seed, most)) deriver.append(piece);
      expect(deriver.rows).toEqual(expected);
    }
  });

  // An edit folds everything anew, and so does away with what was wrong before it.
  it.each(SEEDS)("are right after every single event, not only in the end, seed %i", (seed) => {
    const log = disorderedLog({ seed, events: 200 });
    const deriver = new RowsDeriver();
    log.forEach((event, at) => {
      deriver.append([event]);
      const expected = rowsAtOnce(log.slice(0, at + 1));
      if (!sameData(deriver.rows, expected)) expect(deriver.rows).toStrictEqual(expected);
    });
  });

  it.each(SEEDS)("tell of the same ends when an edit discards some of them, seed %i", (seed) => {
    const log = editedLog({ seed, events: 150 });
    const isEdit = ({ payload }: SessionEvent) => payload.status === "messages_superseded";
    const whole = new RowsDeriver();
    whole.append(log.filter((event) => !isEdit(event)));
    const ends = endsIn(whole);

    const live = new RowsDeriver();
    for (const event of log) live.append([event]);
    for (const [name, end] of endsIn(live)) expect([name, end]).toEqual([name, ends.get(name)]);

    const fetched = log.map((event) => {
      const edit = log.findLast(({ seq, payload }) => {
        const { from_seq: from = 0, new_seq: to = 0 } = (payload.superseded ?? {}) as Edit;
        return event.seq >= from && event.seq < to && event.seq !== seq;
      });
      return edit ? { ...event, superseded_by_seq: edit.seq + 1 } : event;
    });
    expect(rowsAtOnce(fetched)).toEqual(live.rows);
  });

  it.each<[string, Record<string, unknown>]>([
    ["message", { role: "user", text: 7, attachments: [null] }],
    [
      "message",
      { role: "assistant", text: ["a"], attachments: [{ kind: "attached_file", ref: 7 }] },
    ],
    ["thinking", { text: {} }],
    ["tool", { tool_call_id: "t1", tool: 7 }],
    ["step", { step_id: "st1", title: 7, title_source: "tool_summary" }],
    ["status", { status: "egress_guard", egress_guard: { targets: "all" } }],
  ])("go on behind a %s that holds the wrong kind of thing: %j", (type, payload) => {
    const step = { step_id: "st1", title: "运行 ls", title_source: "tool_summary" };
    const rows = rowsAtOnce(
      eventsOf([
        ["tool", { tool_call_id: "t1", tool: "Bash", step_id: "st1" }],
        ["step", step],
        [type, payload],
        ["message", { role: "assistant", text: "Done." }],
      ]),
    );
    expect(rows.at(-1)).toMatchObject({ markdown: "Done." });
  });

  it.each(SEEDS)("stay the same objects while they don't change, seed %i", (seed) => {
    const deriver = new RowsDeriver();
    for (const piece of inPieces(disorderedLog({ seed, events: 400 }), seed, 8)) {
      const before = deriver.rows;
      const known = new Map(before.map((row) => [row.key, row]));
      const changed = deriver.append(piece);
      expect(changed).toBe(deriver.rows !== before);
      const replaced = deriver.rows.filter((row) => (known.get(row.key) ?? row) !== row);
      const alike = replaced.filter(
        (row) => JSON.stringify(row) === JSON.stringify(known.get(row.key)),
      );
      expect(alike).toEqual([]);
    }
  });

  it("belong to the block that they stand in, also after an edit moved a fork's divider", () => {
    const user = (text: string) => ["message", { role: "user", text }] as const;
    const superseded = { from_seq: 1, new_seq: 2, count: 1 };
    const log = eventsOf([
      user("old"),
      user("new"),
      ["status", { status: "messages_superseded", superseded }],
    ]);
    const deriver = new RowsDeriver({ forkLastSeq: 0 });
    deriver.append(log.slice(0, 1));
    deriver.append(log.slice(1));
    expect(deriver.rows).toEqual(rowsAtOnce(log, 0));
  });
});
